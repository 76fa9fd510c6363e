// PetActionData: something that the user does with their pet at home, as PetActions.cpp lists them.
#pragma once

ENUM(EnumPetActionType, Touch, Follow, Feed, DressUp)

class PetActionTypeUIData : public Record { // a tab of the pet's page
    DESCRIBED(PetActionTypeUIData)
    EnumPetActionType type = EnumPetActionType::Touch;
    std::string name, icon;
};

// Places are seen from the user's avatar, angles are degrees, times are seconds; the rest are states of animators.
class PetActionData : public Record {
    DESCRIBED(PetActionData)
    enum Id { Stroke = 1, PickUp, Cuddle, Along, OnHead, Carry };

    EnumPetActionType type = EnumPetActionType::Touch;
    int id = 0;
    std::string name, icon;

    std::string startAniName, doingAniName, endAniName;       // the pet's
    std::string masterStartAni, masterDoingAni, masterEndAni; // and the user's
    Vector3 startOffset, startRotOffset;                      // of the pet, while it is taken
    Vector3 followOffset;                                     // from between the hands
    float startTime = 0, endTime = 0;
    float startNodeTime = 0; // from then on it is in the hands; 0: never
    float endNodeTime = 0;   // until then; 0: there is no more to it

    // A step between taking it and having it.
    std::string startExtraAni, masterStartExtraAni;
    float startExtraNodeTime = 0;
    Vector3 startExtraOffset; // how far it gets meanwhile

    std::string followPointName; // the bone that carries it
    Vector3 followLocalPos, followLocalEular;
};
