// The tour through the world itself: faces, a room full of people, and the square by day and by night.
#include "engine/draw/Camera.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Scene.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "player/CameraController.h"
#include "tour/Brightness.h"
#include "tour/Tour.h"

using engine::Camera;

// The scene with the people of a test page in it. Their camera takes the place of the scene's.
static void Open(Tour& tour, const std::string& scene, const std::string& page) {
    if (!engine::Scene::Find(scene))
        engine::LoadScene(scene, engine::LoadMode::Add);
    tour.Until([&] { return engine::Scene::Find(scene); }, "the scene " + scene + " doesn't load");
    engine::Scene::SetCurrent(*engine::Scene::Find(scene));
    for (const auto& camera : Node::FindAllWithTag("MainCamera"))
        camera->Get<Camera>()->SetEnabled(false);
    engine::BuildTemplate("test/" + page)->GetBelow<Camera>()->SetEnabled(false);
}

// The camera works for the picture only: drawing takes far longer than all that happens meanwhile.
static void Show(Tour& tour, const std::string& page, double seconds, const std::string& name) {
    auto camera = Node::FindInWorld(page)->GetBelow<Camera>();
    tour.Wait(seconds);
    camera->SetEnabled(true);
    tour.Picture(name);
    camera->SetEnabled(false);
}

static void Close(const std::string& page) { DestroyNow(Node::FindInWorld(page)); }

void TourWorld(Tour& tour) {
    std::vector<Ref<engine::Canvas>> canvases;
    for (const char* top : {"Splash", "Canvas", "UGUI"})
        if (auto node = Node::FindInWorld(top))
            for (const auto& canvas : node->GetAllBelow<engine::Canvas>())
                canvases.push_back(canvas);
    for (const auto& canvas : canvases)
        canvas->SetEnabled(false);
    engine::Window::SetSize(2400, 1080);

    for (std::string page : {"world-her-faces", "world-his-faces"}) {
        Open(tour, "Room", page);
        Show(tour, page, 0.5, page.substr(6));
        Close(page);
    }
    Open(tour, "Room", "world-room");
    Show(tour, "world-room", 1, "room");
    Show(tour, "world-room", 1, "room-later");
    Close("world-room");
    engine::UnloadScene("Room");

    Open(tour, "Square", "world-square");
    Show(tour, "world-square", 1, "square-noon");
    const float noon = Brightness();
    Node::FindInWorld("Noon")->SetActive(false);
    // The scene has switched it off.
    for (const auto& top : engine::Scene::Find("Square")->TopNodes())
        if (top->Name() == "Night")
            top->SetActive(true);
    Show(tour, "world-square", 1, "square-night");
    tour.Expect(Brightness() < noon * 0.8f, "the night is as light as the day");
    Close("world-square");
    engine::UnloadScene("Square");

    engine::Window::SetSize(1080, 2400);
    for (const auto& canvas : canvases)
        canvas->SetEnabled(true);
    if (auto own = CameraController::GetInstance()->GetCamera())
        own->SetEnabled(true);
    tour.Wait(0.1);
}
