// BuildObject: a placed object that can be edited: furniture, floors, lights.
#pragma once

#include "editor/EntityObject.h"

class BuildsData;
class ItemData;

class BuildObject : public EntityObject {
    DESCRIBED(BuildObject)

    Shared<BuildsData> GetSaveData(bool savelocalpos) const; // else its place in the world
    float getbuildheight() const; // of the part on which the next floor stands; 0 without one

    Shared<ItemData> mbuildata;
    std::string maincolor;    // red, green, blue and alpha; "" when it has its own colours
    bool setmaterial = false; // it was given other materials

private:
    std::string materialdata() const;
};
