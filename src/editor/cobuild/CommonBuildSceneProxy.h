// CommonBuildSceneProxy: what a painted scene costs, and the way of its picture to the server.
#pragma once

#include "ui/mvc/BaseProxy.h"

class MatInfo;

class CommonBuildSceneProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(CommonBuildSceneProxy)

    // "30,2", coins and diamonds, and what for.
    void SaveCheck(const Callback<std::string, List<Shared<MatInfo>>>& action);
    // Offers it for a post first. `action` gets its address.
    void PostPicture(const Callback<std::string>& action);
    void RemoveDT(); // the post is written, or not

private:
    Routine Capture();
    void OnPicture(const std::string& jpeg);
    void OnReleasPhotoClose(const bool& posted);

    std::string bytes; // the picture that is on its way
    Callback<std::string> actionData;
    bool isBusy_ = false;
};
