// PlayMatePopPublic: a message or question about the user's team; OPEN_PlayMatePop_VIEW shows it.
//
//   PlayMatePopPublic::Show("Are you leaving the playmate?", "CONFIRM", "CANCEL", {this, &Page::Leave});
#pragma once

class PlayMatePopPublic final : public Record {
    DESCRIBED(PlayMatePopPublic)

    static void Show(const std::string& des, const std::string& confirmText,
                     const std::string& cancelText = "", const Callback<>& confirmAction = {});

    Text des;
    Text confirmText, cancelText; // "" leaves that button out
    Callback<> confirmAction, cancelAction;
    Callback<> neitherAction; // if both lead on: by the phone's back key, or a tap beside the card
};
