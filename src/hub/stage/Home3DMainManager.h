// Home3DMainManager: the small stage on which the user's avatar stands behind a page of the hub, and the way from there
// to the user's own home.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"

class CustomScenesData;

class Home3DMainManager final : public Singleton<Home3DMainManager> {
    DESCRIBED(Home3DMainManager)

    void InitScene();
    void SetEnable(bool isshow); // hides the stage, or shows it with the avatar as it looks now
    void Clear();
    void OpenUserHome(); // which leads back to the hub

    static constexpr const char* AvatarName = "roleNode"; // of the node that answers rays

private:
    void SetBjTexture(); // the background that the user chose
    void ResetLoad();    // the avatar
    void ResetCamera(bool isshow);
    // The home's scene document and id, from the server. Nothing is called back when they don't come.
    void GoToUserHome(const Callback<Shared<CustomScenesData>, std::string>& callback);

    Ref<Node> bj; // the backdrop
    Ref<Node> roleNode;
    Latest avatar_{this};
};
