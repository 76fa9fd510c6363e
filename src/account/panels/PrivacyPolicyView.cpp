/*
 * Shows a page of rules and passes the user's answer to the callback given on opening. Open raises
 * the busy sign and loads url; the page's finished event takes the sign down, whether or not the
 * page could be read. Both buttons end in Answer, which closes the view by message.
 */
#include "account/panels/PrivacyPolicyView.h"

#include "account/panels/HtmlPage.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/stack/UILoading.h"

DESCRIBE(PrivacyPolicyView, brask::uikit::BaseView)

using engine::Button;

void PrivacyPolicyView::OnCreate() {
    BaseView::OnCreate();
    webView = mFrameObj->GetBelow<HtmlPage>(Inactive::Include);
    webView->finished.Add({this, [this](bool) { SetBusy(false); }});
    agree = mFrameObj->FindDeep("Agree")->Get<Button>();
    cancel = mFrameObj->FindDeep("Cancel")->Get<Button>();
    agree->clicked.Add({this, [this] { Answer(true); }});
    cancel->clicked.Add({this, [this] { Answer(false); }});
}

void PrivacyPolicyView::Open(const Any& data) {
    SetBusy(true);
    Show(data);
    // Without a callback this clears the one from an earlier opening.
    answer_ = data.TryAs<Callback<bool>>().value_or(nullptr);
    webView->Load(url);
    mFrameObj->SetLastSibling();
}

void PrivacyPolicyView::OpenNoSelect() {
    cancel->ThisNode().SetActive(false);
    ShowTranslated(agree->ThisNode().GetBelow<engine::Label>(Inactive::Include), "确  定");
    Open({});
}

void PrivacyPolicyView::Answer(bool agrees) {
    // After the closing message only this copy and the argument are used, no member.
    Callback<bool> answer = answer_; // closing ends this view
    SendMessage(GameCustomEvent::CLOSE_PRICACYPOLICY_VIEW);
    answer(agrees);
    if (agrees)
        PalluPlatformSDK::GetInstance()->TaEvent("privacy_agree");
}

// The busy sign counts its calls, so this asks for it only once.
void PrivacyPolicyView::SetBusy(bool isBusy) {
    auto sign = UILoading::Instance();
    // Both a finished page and OnDestroy pass false, yet Hide runs once for one Show. OnDestroy
    // matters when the view goes while the page still loads.
    if (std::exchange(isBusy_, isBusy) == isBusy || !sign)
        return;
    if (isBusy)
        sign->Show();
    else
        sign->Hide();
}
