// MusicController: the music of things whose songs come from the component editor's libraries.
// Not in use yet: LoadControl.
#pragma once

#include "proto/records/PersonList.h"

namespace AnimatorEditor {

// What somebody bound to a thing.
class MusicBinderData final : public Record {
    DESCRIBED(MusicBinderData)

    bool IsBgMusic = false; // these three are kept, not used
    int PlayType = 0, triggerType = 0;
    List<Shared<PersonList>> BinderMusic;
};

class MusicController {
public:
    // Plays them at the node, in place of what that element played; or with `isshow` off, nothing any more.
    static void LoadAudio(const std::string& guid, const Ref<Node>& parent,
                          const List<Shared<PersonList>>& personList, bool isshow, int playType);
    // One thing switches others: each entry names an element and one of its songs.
    static void LoadControl(const List<Shared<PersonList>>& personLists, bool isshow);
};

} // namespace AnimatorEditor
