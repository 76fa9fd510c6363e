/*
 * Wraps the default preferences, answers questions about the device, and finds, attaches and
 * clears scene nodes. The preference methods work on the same store as the settings in
 * CustomUtils, so keys must not collide. The node searches and SetLayer walk the tree by calling
 * themselves on each child, and AddChildToParent relies on SetLayer to bring a whole subtree onto
 * the parent's layer.
 */
#include "util/GameTool.h"

#include "core/world/GameMonitor.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Device;
using engine::Preferences;

// -- Stored preferences --------------------------------------------------------------------------------

bool GameTool::HasKey(const std::string& keyName) { return Preferences::Default().Has(keyName); }
int GameTool::GetInt(const std::string& keyName) { return Preferences::Default().GetInt(keyName); }
void GameTool::SetInt(const std::string& keyName, int valueInt) {
    Preferences::Default().SetInt(keyName, valueInt);
}
float GameTool::GetFloat(const std::string& keyName) {
    return Preferences::Default().GetFloat(keyName);
}
void GameTool::SetFloat(const std::string& keyName, float valueFloat) {
    Preferences::Default().SetFloat(keyName, valueFloat);
}
std::string GameTool::GetString(const std::string& keyName) {
    return Preferences::Default().GetText(keyName);
}
void GameTool::SetString(const std::string& keyName, const std::string& valueString) {
    Preferences::Default().SetText(keyName, valueString);
}
void GameTool::DeleteTheKey(const std::string& keyName) { Preferences::Default().Delete(keyName); }
// This also removes the levels and the first-start marker that CustomUtils keeps, so HasSetting
// returns false once more.
void GameTool::DeleteAllKey() { Preferences::Default().DeleteAll(); }

// -- The device ----------------------------------------------------------------------------------------

bool GameTool::NetAvailable() { return Device::GetNetwork() != engine::Network::None; }
bool GameTool::IsWifi() { return Device::GetNetwork() == engine::Network::Wifi; }
bool GameTool::isApplePlatform() { return Device::System() == "ios"; }

std::string GameTool::GetAndroidPhoneUnid() {
    auto platform = PalluPlatformSDK::GetInstance();
    // Until the SDK is initialised every device gets "0", so a value read early must not be kept
    // as an identity.
    return platform->mSDKIsInit ? platform->getQXPresetProperties()->device_id : "0";
}

int GameTool::GetKeyboardHeight(bool, int screenHeight) {
    int view = GetViewHeight();
    // Converts device pixels to the caller's scale: a 900 pixel keyboard on a 2400 pixel view with
    // screenHeight 1200 gives 900 * 1200 / 2400 = 450. Multiplying first matters, as 900 / 2400
    // would be 0 in whole numbers. A view without height gives 0 instead of a division by zero.
    return view > 0 ? int(Device::KeyboardHeight()) * screenHeight / view : 0;
}

int GameTool::GetViewHeight() { return int(Device::ScreenSize().y); }

void GameTool::ScreenOrientation(bool isHorizontal) {
    LandScapeChange::ScreenOrientation(isHorizontal);
}

void GameTool::ClearMemory() { brask::opt::GameMonitor::Instance()->ExcutLuaAndResClear(); }

void GameTool::ColorDebug(const std::string& value) {
    Log::Info("<color=#00d2ff>" + value + "</color>");
}

// -- Nodes ---------------------------------------------------------------------------------------------

Ref<Node> GameTool::FindTheChild(const NodeOf& goParent, const std::string& childName) {
    // The start node itself counts as a match, and through the recursion so does each node visited
    // below.
    if (goParent->Name() == childName)
        return goParent;
    if (auto child = goParent->Find(childName))
        return child;
    // Depth first: a match deep under the first child wins over one at the same depth or higher
    // under the second.
    for (Node* child : goParent->Children())
        if (auto found = FindTheChild(child, childName))
            return found;
    return {};
}

Ref<Node> GameTool::FindTheChildIgnoreActiveFalse(const NodeOf& goParent,
                                                  const std::string& childName) {
    // Unlike FindTheChild, this never tests the start node's own name, so the search covers only
    // what lies beneath it.
    if (auto child = goParent->Find(childName))
        return child;
    for (Node* child : goParent->Children())
        if (auto found = FindTheChildIgnoreActiveFalse(child, childName))
            return found;
    return {};
}

Ref<Node> GameTool::Peer(const NodeOf& go, const std::string& subnode) {
    auto parent = go->Parent();
    // A root node has no parent to search, and the result is then an empty Ref.
    return parent ? parent->Find(subnode) : Ref<Node>();
}

void GameTool::AddChildToParent(const NodeOf& parentTrs, const NodeOf& childTrs) {
    childTrs->SetParent(parentTrs);
    // Local values are relative to the parent, so they are reset only after SetParent; the child
    // then sits at the parent's origin, unturned and at scale 1.
    childTrs->SetLocalPosition({});
    childTrs->SetLocalScale(Vector3::One);
    childTrs->SetLocalRotation({});
    SetLayer(parentTrs->Layer(), childTrs);
}

void GameTool::SetLayer(int parentLayer, const NodeOf& childTrs) {
    childTrs->SetLayer(parentLayer);
    for (Node* child : childTrs->Children())
        SetLayer(parentLayer, child);
}

void GameTool::ClearChild(const NodeOf& go) {
    if (!go)
        return;
    // Runs from the last child to the first, so that removing one doesn't shift the indices still
    // to come: three children go as 2, 1, 0.
    for (int i = go->ChildCount(); i-- > 0;)
        Destroy(go->Child(i));
}
