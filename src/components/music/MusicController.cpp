/*
 * Turns saved song records into songs for a MusicLoopControl and keeps one such player for an
 * element's guid. LoadAudio finds or adds the player, empties it and hands it the converted list.
 * LoadControl looks up what is bound to the elements it is given and passes their lists on to
 * LoadAudio. As both go through the same map, a later call for a guid replaces what an earlier one
 * started.
 */
#include "components/music/MusicController.h"

#include "components/framework/SceneElement.h"
#include "components/music/MusicLoopControl.h"
#include "core/world/Visit.h"
#include "editor/components/ModelPointData.h"

#include <algorithm>

namespace AnimatorEditor {

DESCRIBE(MusicBinderData, Record, FIELDS(IsBgMusic, PlayType, triggerType, BinderMusic))

static PerVisit<Map<std::string, Ref<MusicLoopControl>>> AudiosControll; // by elements

// The libraries write numbers as texts.
static MusicLoopControl::Song SongOf(const PersonList& entry) {
    MusicLoopControl::Song song;
    song.file = entry.desc;
    song.delay = entry.delaytime;
    song.blend = engine::ToFloat(entry.info);
    // A percentage: "50" gives 0.5, and an empty text means full volume.
    song.volume = entry.pathUrl.empty() ? 1 : engine::ToFloat(entry.pathUrl, 100) / 100;
    song.far = entry.musicBoxExtend;
    return song;
}

void MusicController::LoadAudio(const std::string& guid, const Ref<Node>& parent,
                                const List<Shared<PersonList>>& personList, bool isshow,
                                int playType) {
    if (!parent)
        return;
    Ref<MusicLoopControl>& player = (*AudiosControll)[guid];
    if (!player)
        player = parent->Add<MusicLoopControl>(); // not the one of its MusicBinderComponent
    // Cleared before `isshow` is looked at, so with it off the call only silences the element.
    player->ClearAll();
    std::vector<MusicLoopControl::Song> songs;
    for (const auto& entry : personList)
        if (entry)
            songs.push_back(SongOf(*entry));
    if (isshow)
        player->AddClip(playType, songs);
}

void MusicController::LoadControl(const List<Shared<PersonList>>& personLists, bool isshow) {
    for (const auto& control : personLists) {
        const auto* bound = control ? ModelPointData::MusicSet->Get(control->guid) : nullptr;
        auto element = bound && *bound ? SceneElement::Find(control->guid) : nullptr;
        // One matching song is enough, and then the whole bound list plays, for a single round as
        // the type is 0.
        if (element && std::ranges::any_of((*bound)->BinderMusic, [&](const auto& song) {
                return song && song->desc == control->desc;
            }))
            LoadAudio(control->guid, &element->ThisNode(), (*bound)->BinderMusic, isshow, 0);
    }
}

} // namespace AnimatorEditor
