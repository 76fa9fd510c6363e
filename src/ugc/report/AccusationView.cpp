/*
 * Lets the user choose a reason, asks once more and then sends the report. Start must have brought
 * the accusation before a reason is chosen, because SetChooseRes writes into it and OnAnswer sends
 * that same record. The view doesn't close itself: it sends a message, and AccusationController
 * closes it.
 */
#include "ugc/report/AccusationView.h"

#include "account/pickers/DateController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "platform/PalluPlatformSDK.h"
#include "ugc/report/AccusationController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(AccusationView, brask::uikit::BaseView)

void AccusationView::OnCreate() {
    BaseView::OnCreate();
    auto button = [this](const char* name) {
        return mFrameObj->FindDeep(name)->Get<engine::Button>();
    };
    res = mFrameObj->FindDeep("node_reason");
    txt_choose = mFrameObj->FindDeep("txt_choose")->Get<engine::Label>();
    btn_report = button("btn_report");
    btn_report->clicked.Add({this, &AccusationView::OnReport});
    button("btn_back")->clicked.Add({this, &AccusationView::OnClose});
    button("img_choose")->clicked.Add({this, [this] { res->SetActive(true); }});
    // A tap on Behind puts the choices away and leaves an earlier reason as it was.
    button("Behind")->clicked.Add({this, [this] { res->SetActive(false); }});
    button("btn_done")->clicked.Add({this, &AccusationView::SetChooseRes});
}

void AccusationView::SetChooseRes() {
    // The record keeps the untranslated value and only the label is translated, so a report reads
    // the same whatever language the user has.
    accusation_->reason = res->GetBelow<DateController>()->GetVal();
    txt_choose->SetText(Translated(accusation_->reason));
    btn_report->SetInteractable(true);
    res->SetActive(false);
}

void AccusationView::OnReport() {
    HintBillboard::Show("ARE YOU SURE YOU WANT TO SUBMIT THIS REPORT?",
                        "Abuse Of Our Flagging System Could Result In The Suspension Of Your "
                        "Account.",
                        {this, &AccusationView::OnAnswer}, true, 0.2f, Colour::White, Colour::White,
                        "DETERMINE", "CANCEL");
}

// Nobody answers, so it isn't said to have arrived.
void AccusationView::OnAnswer(bool isSure) {
    // After a "CANCEL" the page stays open with its reason, so the user can choose another or
    // submit again.
    if (!isSure)
        return;
    PalluPlatformSDK::GetInstance()->TaEvent("accusation", engine::ToJson(accusation_));
    Toast("谢谢你告诉我们");
    OnClose();
}

void AccusationView::OnClose() {
    SendMessage(GameCustomEvent::SHOW_OTHER_PAGE_RAY);
    // This comes last, because the controller closes this view in answer to it.
    SendMessage(GameCustomEvent::ON_HIDE_REPORT_OTHER);
}
