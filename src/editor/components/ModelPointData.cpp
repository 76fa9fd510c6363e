/*
 * Sorts the older scene records into tables by guid and starts downloads for actions, effects and
 * music. SaveElementData stores what a thing has itself; SetSplitControl stores what it switches
 * on others. ControlRefresh empties the three controller tables and then fills them through
 * SetSplitControl. The people with the "blacknpc" tag are collected separately, to be shown or
 * hidden together.
 */
#include "editor/components/ModelPointData.h"

#include "assets/download/DownLoadController.h"
#include "components/framework/SceneElement.h"
#include "ui/mvc/GameCustomEvent.h"

namespace AnimatorEditor {

DESCRIBE(ActionTriggerDataLiberary, Record,
         FIELDS(boxTriggerExtend, BinderAction, particleBinderData, musicBinderData,
                IsOnlyController, binderControlLiberaries, multiplayerAction))

// Downloads them ahead, for when somebody comes near.
static void Fetch(const List<Shared<PersonList>>& entries, DownType kind) {
    // Empty entries and those without a desc are skipped. Nobody waits for the result, so the
    // callback does nothing.
    for (const auto& entry : entries)
        if (entry && !entry->desc.empty())
            DownLoadController::GetInstance()->Download(entry->desc, [](bool) {}, kind, true);
}

// Each part is stored if it is there; a missing one leaves the earlier entry for this guid in
// place. What the record switches on others is not handled here.
void ModelPointData::SaveElementData(const Ref<SceneElement>& element,
                                     const Shared<ActionTriggerDataLiberary>& record) {
    if (!record)
        return;
    if (!record->BinderAction.empty()) {
        // Later actions in the list are neither stored nor downloaded.
        auto action = record->BinderAction.front();
        (*ActionSet)[element->guid] = action;
        Fetch({action}, DownType::Action);
    }
    if (const auto& effects = record->particleBinderData;
        effects && !effects->BinderParticles.empty()) {
        (*EffectorSet)[element->guid] = effects;
        Fetch(effects->BinderParticles, DownType::Fx);
    }
    if (const auto& music = record->musicBinderData) {
        (*MusicSet)[element->guid] = music;
        Fetch(music->BinderMusic, DownType::Music);
    }
}

void ModelPointData::ControlRefresh(const std::string& guid,
                                    const Shared<ActionTriggerDataLiberary>& record) {
    // This drops the entries of all guids, not just the given one. ActionSet is left alone, so
    // actions from an earlier call remain.
    for (auto* controllers : {&*EffectControllers, &*MusicControllers, &*TweenControllers})
        controllers->clear();
    SetSplitControl(guid, record);
}

// The record must be there. Controllers are appended, so a second call for the same guid adds to
// the first, while an action replaces the one before.
void ModelPointData::SetSplitControl(const std::string& guid,
                                     const Shared<ActionTriggerDataLiberary>& record) {
    for (const auto& entry : record->binderControlLiberaries)
        switch (entry->CurrenControl) {
        case 0: // kept by who does it, others by what switches them
            (*ActionSet)[entry->guid] = entry;
            Fetch({entry}, DownType::Action);
            break;
        case 1: (*EffectControllers)[guid].push_back(entry); break;
        case 2: (*MusicControllers)[guid].push_back(entry); break;
        // Any number besides 0, 1 and 2 ends up with the tweens.
        default: (*TweenControllers)[guid].push_back(entry); break;
        }
}

void ModelPointData::Clear() {
    ActionSet->clear();
    MusicSet->clear();
    EffectorSet->clear();
    PersonBlack->clear();
    for (auto pageOfTheScene :
         {GameCustomEvent::SceneShopBuyClothViewClose, GameCustomEvent::StartLearnGuiderViewClose,
          GameCustomEvent::WatchMovieVideoCotrollerClose})
        SendMessage(pageOfTheScene);
}

void ModelPointData::SceneAddBlackNpc(SceneElement& element) {
    if (element.ThisNode().Tag() == "blacknpc")
        PersonBlack->push_back(&element.ThisNode());
}
void ModelPointData::ChangeBlackNPCState(bool visible) {
    // A person may have been destroyed since being collected; such references are empty and are
    // passed over.
    for (const auto& person : *PersonBlack)
        if (person)
            person->SetActive(visible);
}

} // namespace AnimatorEditor
