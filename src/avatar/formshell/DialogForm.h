// DialogForm: a question with up to three answers, or something to read.
//
//   UIExtension::OpenDialog({.Title = "删除这套装扮？", .ConfirmText = "取消", .CancelText = "删除", .OnClickCancel = ...});
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

// An answer without a text isn't offered.
struct DialogParams {
    std::string Title, Message = "";
    std::string ConfirmText;
    Callback<> OnClickConfirm = {};
    std::string CancelText = "";
    Callback<> OnClickCancel = {};
    std::string OtherText = "";
    Callback<> OnClickOther = {}; // also after a tap beside the question
};

class DialogForm final : public UGuiForm {
    DESCRIBED(DialogForm)

    void OnOpen(const Any& params) override; // a DialogParams
    void Confirm() { Answer(params_.OnClickConfirm); }
    void Cancel() { Answer(params_.OnClickCancel); }
    void Other() { Answer(params_.OnClickOther); }

private:
    void Answer(const Callback<>& action);

    DialogParams params_;
};

} // namespace VantaClient
