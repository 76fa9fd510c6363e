// PromptController: shows a message that comes, goes by itself and then calls back.
//
//   PromptController::Instance()->OpenPhotoGraph("提交成功，待审核", {this, &SaveForm::Close});
#pragma once

#include "ui/mvc/BaseController.h"

class PromptView;

class PromptController final : public brask::uikit::BaseController {
    DESCRIBED(PromptController)

    static Ref<PromptController> Instance() { return instance; }

    void Init() override;

    // Translated. A second message takes the place of one that still shows, whose action is dropped.
    void OpenPhotoGraph(const std::string& message, const Callback<>& action = {});
    void OpenPhotoGraph(const std::string& message, float _speed, const Callback<>& action = {});
    // Another plate behind the message that shows now.
    void SetStyle(const std::string& _atlas, const std::string& _spritekey, Vector2 _size);
    void OnClosePhotoGraph();

private:
    void OpenView(const std::string& message);

    static inline Ref<PromptController> instance;
    Ref<PromptView> mview;
};
