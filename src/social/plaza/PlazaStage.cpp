/*
 * Builds the plaza, spreads friends over it and moves the camera between the whole view and one
 * person. Created must have run before the rest, since it finds the ground and the camera and
 * notes the view to return to. Place then replaces all who stand there. LookAt hides everybody but
 * one and stores the earlier view in before_, which LookAround glides back to.
 */
#include "social/plaza/PlazaStage.h"

#include "config/tables/rows/ActionRows.h"
#include "engine/draw/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/templates/Template.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "social/plaza/AddPersonLayout.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "social/plaza/PlazaRecords.h"
#include "social/plaza/ZLDynamicController.h"

#include <algorithm>

DESCRIBE(PlazaStage, Behaviour)

using engine::Environment;

static void ShowRoomCamera(bool show) {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(show);
}

void PlazaStage::Created() {
    // Kept before the scene is built, so that Close can put back the surroundings as they were
    // without it.
    world_ = Environment::Now();
    ShowRoomCamera(false);
    land_ = engine::BuildTemplateFile("scenes/Plaza", &ThisNode());
    auto eye = land_->Find("Camera");
    eye->SetName("QbCamera");
    // From here on the camera isn't below this node, so Destroyed has to remove it separately.
    eye->SetParent(Node::FindInWorld("UGUI"), Keep::WorldPlace);
    eye->Add<CameraPersonUI>();
    camera_ = eye->Get<engine::Camera>();
    constexpr float higher = 0.5f;
    camera_->size = CameraPersonUI::StartSize;
    eye->SetPosition(eye->Position() + eye->Rotation() * Vector3::Up * higher);
    // Read after the camera was raised, so GoToStart returns to the raised place.
    start_ = before_ = {eye->Position(), CameraPersonUI::StartSize};
    *CameraPersonUI::isCameraMove = true;
}

// The light changes back at once: a user who is called away is in another room before this frame ends.
void PlazaStage::Close() {
    Environment::Now() = world_;
    Destroy(&ThisNode());
}

void PlazaStage::Destroyed() {
    *CameraPersonUI::isCameraMove = false;
    Destroy(&camera_->ThisNode());
    ShowRoomCamera(true);
}

// -- Who stands where ----------------------------------------------------------------------------------------------

// The scene has some; more friends stand around those, in the same rows, where nothing else is.
std::vector<Vector3> PlazaStage::Places(int count) const {
    std::vector<Vector3> places;
    for (Node* place : land_->Find("Places")->Children())
        places.push_back(place->Position());
    // Enough places in the scene: they are used in the scene's own order, and no grid is made.
    if (int(places.size()) >= count)
        return places;
    constexpr float apart = 3.9f, rowGap = 3.6f, firstRow = 0.6f;
    // Only the camera's turn about the upright axis counts, so the rows lie square to its view and
    // stay level.
    Quaternion turn = Quaternion::FromAngles({0, CameraPersonUI::CameraRotate.y, 0});
    // The grid grows with the crowd: for 25 people the reach is 4 + 5 = 9, which gives 19 rows of
    // 19 candidates, enough to spare for those that fall away below.
    int reach = 4 + int(std::sqrt(float(count)));
    std::vector<Vector3> more;
    // Every other row is shifted by half a gap, so that people don't stand right behind each
    // other. Row 0 begins at x = 0.5 * 3.9 = 1.95, row 1 at x = 0 and z = 0.6 + 3.6 = 4.2.
    // Negative odd rows give -1 for the remainder, which counts as odd too.
    for (int row = -reach; row <= reach; ++row)
        for (int i = -reach; i <= reach; ++i)
            more.push_back(turn * Vector3{(float(i) + (row % 2 ? 0 : 0.5f)) * apart, 0,
                                          firstRow + float(row) * rowGap});
    // Nearest to the middle first, which keeps the order that Place promises for the added places.
    std::ranges::sort(more, {}, &Vector3::Length);
    constexpr float hedgeFrom = 8.4f, hedgeTo = 11.8f; // round the pavement
    // A place is taken within the ring of the hedge, or less than 3.9 / 2 = 1.95 from another
    // place or a thing of the scene.
    auto isTaken = [&](Vector3 place) {
        auto isNear = [&](Vector3 other) { return (other - place).Length() < apart / 2; };
        return (place.Length() > hedgeFrom && place.Length() < hedgeTo) ||
               std::ranges::any_of(places, isNear) ||
               std::ranges::any_of(land_->Find("Around")->Children(),
                                   [&](Node* thing) { return isNear(thing->Position()); });
    };
    for (Vector3 place : more)
        if (!isTaken(place))
            places.push_back(place);
    // This may be more or fewer than `count`, so the caller has to check the size.
    return places;
}

void PlazaStage::Place(const List<Shared<FruendList>>& people, const Ref<Node>& labels) {
    for (const auto& before : people_)
        if (before)
            Destroy(&before->ThisNode());
    people_.clear();
    auto places = Places(int(people.size()));
    for (const auto& person : people) {
        auto state = ZLDynamicDataModel::StateOf(*person);
        // Somebody without a known state is skipped and uses up no place: the number of people
        // already standing is the index of the next free one. Once the places run out, the rest
        // are left out.
        if (!state || people_.size() == places.size())
            continue;
        auto node = Create<Node>("load_" + std::string(person->user_id), &ThisNode());
        node->SetPosition(places[people_.size()]);
        auto body = node->Add<engine::BoxCollider>();
        body->SetCentre({0, 0.9f, 0});
        body->SetSize({1.2f, 1.8f, 1.2f});
        auto item = node->Add<PersonUserInfoItem>();
        item->Show(person,
                   engine::BuildTemplate("UI/QBSystem/PersonItem", labels)->Get<AddPersonLayout>());
        item->ShowState(state->state_pkg_name);
        people_.push_back(item);
    }
    camera_->Get<CameraPersonUI>()->MovePosition();
}

// -- The camera ----------------------------------------------------------------------------------------------------

float PlazaStage::Size() const { return camera_->size; }
void PlazaStage::SetSize(float size) { camera_->size = size; }

void PlazaStage::Glide(const View& view) {
    constexpr float seconds = 0.42f;
    goal_ = view;
    // Both old tweens must end first, or they would go on pulling the camera towards the former
    // goal.
    gliding_.Kill();
    sizing_.Kill();
    gliding_ = engine::MoveTo(&camera_->ThisNode(), view.place, seconds, engine::Ease::OutCubic);
    sizing_ = engine::TweenTo(*this, &PlazaStage::Size, &PlazaStage::SetSize, view.size, seconds)
                  .SetEase(engine::Ease::OutCubic);
}

void PlazaStage::LookAt(const Ref<PersonUserInfoItem>& person) {
    constexpr float size = 1.7f, away = 16, aside = 1.6f; // the card lies on the right
    for (const auto& other : people_)
        other->ThisNode().SetActive(other == person);
    *CameraPersonUI::isCameraMove = false;
    Node& eye = camera_->ThisNode();
    // While the camera still glides, its goal is kept instead of the point it happens to pass. A
    // card opened during the way back thus doesn't leave the camera halfway when it closes.
    before_ = gliding_.IsRunning() ? goal_ : View{eye.Position(), camera_->size};
    Quaternion turn = eye.Rotation();
    // The camera aims 1 above the person's feet, stands 16 back along its own view and 1.6 to its
    // right, which puts the person left of the middle. Its rotation doesn't change.
    Glide({person->ThisNode().Position() + Vector3::Up - turn * Vector3::Forward * away +
               turn * Vector3::Right * aside,
           size});
}

void PlazaStage::LookAround() {
    // They are switched on before the camera looks for models to load.
    for (const auto& person : people_)
        person->ThisNode().SetActive(true);
    camera_->Get<CameraPersonUI>()->MovePosition(); // loads models that are missing
    *CameraPersonUI::isCameraMove = true;
    Glide(before_);
}

void PlazaStage::GoToStart() { Glide(start_); }
