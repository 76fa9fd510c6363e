// UINewbieGuide_Dialogue: what the guide's helper says, letter by letter: in a card (2D), or over their head (3D). The
// first tap shows all of a line, the next one goes on.
// Not in use yet: DialogueIsNext.
#pragma once

#include "core/util/Latest.h"
#include "npc/timeline/TalksData.h"

namespace engine {
class Label;
}

class UINewbieGuide_Dialogue : public Behaviour {
    DESCRIBED(UINewbieGuide_Dialogue)

    // `occlude` hears whether taps are kept away. "talkrotation;x;y;z;x;y;z" in `rotate` is where the camera looks from.
    void InitDialogue(const Callback<bool>& occlude, const std::string& dialogueId,
                      const std::string& rotate);
    // Whether there is something left to show. isNext: after a tap.
    bool UpdateDialogue(bool isNext);
    bool DialogueIsNext() const;
    bool GetClickDeley() const { return mClickDelay > 0; } // taps don't count yet
    void Btn_TiaoGuoBtn();

protected:
    void PerFrame() override;
    void Disabled() override;

private:
    void OnTalks(const Shared<TalksData>& talks);
    void OnFinish();
    void CreateDialogueNPC();
    void ClearDialogueNPC();
    void ShowLetters(float count);
    int Count() const { return mTalksData ? int(mTalksData->talkDatas.size()) : 0; }

    Ref<engine::Label> mText; // from the template
    Shared<TalksData> mTalksData;
    Callback<bool> mOccludeActive;
    std::string words, mRotate;
    std::vector<std::size_t> letters_; // where each of them ends in the text
    float shown_ = 0;                  // of them
    int mIndex = -1;
    Latest asked_{this};
    bool mDialogueIsLock = false; // the lines are still on their way
    bool isActive = false;        // letters come
    float mNextTimeDelay = 0, mClickDelay = 0;
    Ref<Node> mDialogueNPC;
};

class UINewbieGuide_Dialogue2D final : public UINewbieGuide_Dialogue {
    DESCRIBED(UINewbieGuide_Dialogue2D)
};

class UINewbieGuide_Dialogue3D final : public UINewbieGuide_Dialogue {
    DESCRIBED(UINewbieGuide_Dialogue3D)
    void Follow(const Ref<Node>& whom) { mFollowObj = whom; }

protected:
    void LateFrame() override;

private:
    Ref<Node> mFollowObj;
};
