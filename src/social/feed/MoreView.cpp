/*
 * Ties the menu's buttons to messages: two close it, one only shows a notice, and one closes it
 * and then opens the report with what Start has stored. Start therefore has to come before that
 * tap.
 */
#include "social/feed/MoreView.h"

#include "engine/controls/Button.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(MoreView, brask::uikit::BaseView)

void MoreView::OnCreate() {
    BaseView::OnCreate();
    // The names have to match nodes in the prefab that carry a Button.
    auto button = [this](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    Callback<> close = [] { ::SendMessage(GameCustomEvent::ON_CLOSE_MORE); };
    button("btn_cancel")->clicked.Add(close);
    button("Behind")->clicked.Add(close);
    button("btn_viewphoto")->clicked.Add([] { Toast("暂未开放", 1.5f); });
    button("btn_accusation")->clicked.Add({this, [=, this] {
                                               Any accusation = accusation_; // the view ends
                                               close();
                                               SendMessage(GameCustomEvent::ON_OPEN_REPORT_OTHER,
                                                           accusation);
                                           }});
}
