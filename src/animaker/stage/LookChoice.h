// LookChoice: the user looks at one of their saved looks after the other, in place of the maker's stage, for somebody new in
// the show or for somebody who is there. It stands beside AnimationControl.
#pragma once

#include "animaker/stage/AniRoPos.h"
#include "animaker/view/MakerModes.h"
#include "core/util/Latest.h"

class AnimationControl;

class LookChoice final : public Behaviour {
    DESCRIBED(LookChoice)

    AniCharacter chosenFor = AniCharacter::None; // in whose place; none: for somebody new
    bool CreateNew() const { return chosenFor == AniCharacter::None; }
    List<Text> mould_idList; // the user's saved looks
    // The one that shows; "": theirs as it is, or for somebody new the first one.
    std::string nowShowMould_id;

    bool IsOpen() const { return playerShowObj->IsActive(); }
    void ShowPlayerView(bool open);
    void CreateShowPlayer(); // who shows looks like nowShowMould_id

    void GetMoudleSaveDataMould_id(const Callback<>& then); // fills mould_idList
    // The JSON of a SaveData; "" when it can't be had. Without an id that of whoever shows.
    void GetSaveMouldDateByid(const std::string& id, const Callback<std::string>& then);
    static void AskOwn(const Callback<std::string>& then); // as the user looks now

protected:
    void Destroyed() override;

private:
    void ShowLook(const std::string& look);
    void ClearPlayerShow();

    AnimationControl& Stage() const;
    Latest look_{this}; // of whom one sees
    AniRoPos keyed_;    // where the show's camera stood before

    // From the template.
    Ref<Node> playerShowObj, planeBg;
};
