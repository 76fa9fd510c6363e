#include "animaker/stage/AniMakerTool.h"

#include "animaker/stage/AniCamera.h"
#include "engine/draw/Camera.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "player/CameraController.h"
#include "scene/RoomSceneController.h"
#include "ui/stack/HiddenPages.h"

using AniMgrTool::AniMakerTool;

// What the stage hides, to be shown again when it goes.
static std::vector<Ref<Node>>& Hidden() {
    static PerWorld<std::vector<Ref<Node>>> nodes;
    return *nodes;
}

static PerWorld<HiddenPages> hub;

Ref<Node> AniMakerTool::EnterScene(const std::string& stage) {
    for (const char* name : {"ShowModelScene", "Player"})
        if (auto node = Node::FindInWorld(name)) {
            node->SetActive(false);
            Hidden().push_back(node);
        }
    hub->HideTabs();
    auto node = engine::BuildTemplate("scene/" + stage);
    node->SetName(stage);
    return node;
}

void AniMakerTool::OutScene(const std::string& stage) {
    auto camera = CameraController::GetInstance()->GetCamera();
    if (auto free = camera ? camera->Get<AniCamera>() : nullptr)
        Destroy(free);
    if (auto node = Node::FindInWorld(stage)) {
        node->SetName(""); // it ends with the frame, and nobody may find it until then
        Destroy(node);
    }
    for (const auto& node : std::exchange(Hidden(), {}))
        if (node)
            node->SetActive(true);
    hub->Show();
    RoomSceneController::GetInstance()->_BackOnlyScene({}, false);
}

// The place but for its lamps, which also light the avatars in front of it.
void AniMakerTool::SceneActive(bool shows) {
    for (const char* name : {"RefreshSceneNode", "AniMaker/Set"})
        if (auto place = Node::FindInWorld(name))
            for (Node* part : place->Children())
                part->SetActive(shows);
}

void AniMakerTool::HorLayoutGroup(const Ref<Node>& strip) {
    if (!strip || !strip->HasRectangle())
        return;
    float x = 0;
    for (Node* child : strip->Children()) {
        auto& place = child->Rectangle();
        place.SetAnchoredPosition({x, place.AnchoredPosition().y});
        x += place.Width();
    }
}
