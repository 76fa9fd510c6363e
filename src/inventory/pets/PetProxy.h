// PetProxy: tells the server what the user does with their pet, and asks how it is.
#pragma once

#include "ui/mvc/BaseProxy.h"

class PetProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(PetProxy)

    static void PetTouch(); // it was stroked
    static void GetPetData(const std::string& petId);
    static void StopFollowing(const std::string& petId); // or it would be back at the next login
};
