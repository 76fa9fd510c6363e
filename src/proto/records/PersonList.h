// PersonList: an entry of the libraries that the component editor offers: an action, an effect, a song.
#pragma once

#include "proto/records/TargetBindNode.h"

namespace AnimatorEditor {

// How far from the object an avatar stands.
class PersonMoveLiberary final : public Record {
    DESCRIBED(PersonMoveLiberary)
    Vector3 Position, Rotate;
};

class PersonList : public Record {
    DESCRIBED(PersonList)

    Text guid;
    int type = 0;
    Text pathUrl; // the address of its icon
    Text desc;    // the path of what it stands for, or a description
    Text info;    // its name
    bool isLoop = false;

    // An action.
    List<Shared<TargetBindNode>> allNodesAni;
    Shared<PersonMoveLiberary> PersonMove;

    // An effect.
    static constexpr float Unset = -9999;
    Vector3 Fx_Position{Unset, Unset, Unset}, FX_Rotate{Unset, Unset, Unset},
        Fx_Scale{Unset, Unset, Unset};
    int CurrenControl = 0; // which of the model's binders has it

    // A movement: seconds that it waits after each part.
    int Ease = 0;
    float times = 0, delaytime = 0, delaytime2 = 0, delaytime3 = 0;

    float musicBoxExtend = 0; // how far a song is heard
};

} // namespace AnimatorEditor
