// CLoadComponent: what concerns many placed objects at once. It knows what the user's avatar is busy with: meanwhile
// the boxes of other objects don't react, and the room's buttons hide. It asks the server for what all screens show
// and all racks of an area sell, and puts the avatar on skis where there is a slope. All ends with the scene.
#pragma once

#include "components/framework/UseInteractionState.h"
#include "components/screens/VideoCategory.h"
#include "core/Singleton.h"
#include "core/timers/Retry.h"
#include "ui/stack/RoomButtons.h"

class BagList;
class SkierController;
class WearArea;
class WearClothComponent;
namespace engine {
class MeshRenderer;
}

class CLoadComponent final : public Singleton<CLoadComponent> {
    DESCRIBED(CLoadComponent)

    void Init() {} // the start calls it; there is nothing to prepare

    bool IsInteraction_ing() const {
        return currentInteractionStateEnum != UseInteractionState::None;
    }
    std::string InteractionContent() const; // why nothing else can be done now
    bool HasJoystick() const;               // some component, such as a rod
    bool IsInGame() const { return currentInteractionStateEnum == UseInteractionState::Game; }
    bool HasAvatar() const; // some component, or a chair of a game

    // Screens ask for their films together, once the scene stands.
    void AddVideoelement(const std::string& guid);
    List<Shared<VideoCategory>> videoCategories; // the same in every room

    // Racks of clothes likewise. Those of a named area show only to who is in it.
    void AddClothelement(const std::string& elementIds, const std::string& areaName,
                         const Ref<WearClothComponent>& rack);
    void LoadEnterWear(const std::string& areaName);
    void LoadExitWear(const std::string& areaName);

    bool isSkier = false;                 // there are slopes
    Callback<Shared<BagList>> seedChosen; // whoever waits for a seed from the bag, once

    UseInteractionState currentInteractionStateEnum = UseInteractionState::None;
    bool isroomJionNet = false; // the room's server has let the user in

    void Created() override;

protected:
    void PerFrame() override;
    void FixedStep() override;

private:
    void OnRoomJoined() { isroomJionNet = true; }
    void OnInteraction(bool busy, UseInteractionState state);
    void HideIcons();
    void EndScene();
    void OnSceneLoaded();
    void OnVideos(const Json& reply);

    void AskSoon();
    void AskAgain(const Json& refusal);
    void Ask();
    void AskForVideos();
    void FindGround();
    void OnSeed(const Shared<BagList>& seed);
    void CheckSkis();

    RoomButtons busy_;
    bool stands_ = false; // the scene does
    engine::Tween later_;
    Retry refused_{this, 5, 80};
    std::vector<std::string> videoGuids; // not yet asked for
    Map<std::string, Shared<WearArea>> wearAreas;
    Ref<SkierController> skis;           // while it is on them
    Ref<engine::MeshRenderer> FlowModel; // ground that knows where the avatar is
    Vector3 oldPosition;
};
