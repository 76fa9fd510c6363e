// PersonList: an entry of the libraries that the component editor offers: an action, an effect, a song.
#pragma once

namespace AnimatorEditor {

class PersonList : public Record {
    DESCRIBED(PersonList)

    Text guid;
    int type = 0;
    Text pathUrl; // the address of its icon
    Text desc;    // the path of what it stands for, or a description
    Text info;    // its name
    bool isLoop = false;
};

} // namespace AnimatorEditor
