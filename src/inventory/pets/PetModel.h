// PetModel: the user's pet at home: what the server tells of it, the way on which it follows, and what can be done with it.
#pragma once

#include "inventory/pets/PetActionData.h"
#include "inventory/pets/PetProxyData.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseModel.h"

class PetModel final : public brask::uikit::BaseModel {
    DESCRIBED(PetModel)

    static Ref<PetModel> Instance();

    // -- Where the user walked, the newest point last ------------------------------------------------
    void AddPath(Vector3 position); // in each frame
    void ResetPath() { mPlayerPath.clear(); }
    std::vector<Vector3> GetPaths(Vector3 position) const; // what is left for who stands there

    Shared<PetProxyData> curPetData; // none until the server has told it
    UntilThere told{this};           // asks for it
    List<Shared<PetActionTypeUIData>> PetActionTypes;
    Map<EnumPetActionType, List<Shared<PetActionData>>> PetActionDic;
    EnumPetActionType curSelectType = EnumPetActionType::Touch; // the tab chosen last
    Shared<PetActionData> curAction;                            // going on; or none

protected:
    void Constructed() override;

private:
    static inline PerWorld<Ref<PetModel>> instance;
    void InitActionType();
    std::vector<Vector3> mPlayerPath;
};
