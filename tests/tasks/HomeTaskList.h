// HomeTaskList: the tasks at home, without the home around them.
#pragma once

#include "home/page/SceneHomeTaskView.h"
#include "tests/TemplateText.h"

inline Ref<SceneHomeTaskView> HomeTaskList(const Ref<Node>& parent) {
    return BuildText(R"(
SceneHomeTaskView:
CanvasGroup:
/viewpan: {/showtaskpan: {/Row: {/content: {text: }, /numcontent: {text: }}}}
/completeitem: {/content: {text: }}
)",
                     parent)
        ->Get<SceneHomeTaskView>();
}
