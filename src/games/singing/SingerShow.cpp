/*
 * Puts a show around whoever sings: effects at their feet and a moving camera whose picture goes
 * to the video screens. Follow sets the singer and has both parts loaded; each starts once it is
 * there. All of it shares one `show` per world, and the singer in it decides where a part goes,
 * even if it was requested for an earlier one.
 */
#include "games/singing/SingerShow.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "components/screens/VideoBinderComponent.h"
#include "engine/animation/Timeline.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Particles.h"
#include "engine/gfx/RenderTexture.h"

static constexpr const char *Notes = "runsingfx", *Ride = "camerashow";

struct Show {
    Ref<Node> singer, notes, ride;
    Ref<engine::RenderTexture> picture;
};
static PerWorld<Show> show;

static void Put(const Ref<Node>& part) {
    part->SetParent(show->singer);
    part->SetLocalPosition(Vector3::Zero);
    part->SetLocalRotation({});
    part->SetActive(true);
}

static void Load(const char* name, DownType type, Ref<Node> Show::* part, void (*begin)()) {
    if ((*show).*part)
        return begin();
    auto came = [=](bool isThere) {
        if (!isThere || !show->singer) // it is over
            return;
        // Follow may have asked twice before the first download came; the second answer then uses
        // the part that is already there.
        if (!((*show).*part))
            (*show).*part = ResourceManager::GetInstance()->LoadPrefabByBundle(name);
        if ((*show).*part)
            begin();
    };
    DownLoadController::GetInstance()->Download(name, Callback<bool>(came), type, true);
}

static void ShowNotes() {
    show->notes->SetName(Notes);
    Put(show->notes);
    for (const auto& particles : show->notes->GetAllBelow<engine::Particles>(Inactive::Include))
        particles->Play();
}

static void BeginRide() {
    constexpr int Width = 640, Height = 360;
    if (!show->picture)
        show->picture = Create<engine::RenderTexture>(Width, Height);
    for (const auto& camera : show->ride->GetAllBelow<engine::Camera>(Inactive::Include))
        camera->target = show->picture;
    Put(show->ride);
    if (auto timeline = show->ride->GetBelow<engine::Timeline>())
        timeline->Play();
    VideoBinderComponent::SetKTVCamera(show->picture);
}

void SingerShow::Follow(const Ref<Node>& singer) {
    // The same singer again mustn't restart the effects and the camera ride.
    if (singer == show->singer)
        return;
    show->singer = singer;
    if (singer) {
        Load(Notes, DownType::Fx, &Show::notes, &ShowNotes);
        Load(Ride, DownType::Timeline, &Show::ride, &BeginRide);
        return;
    }
    // The parts are hidden but kept, so the next singer needn't wait for a download.
    for (const auto& part : {show->notes, show->ride})
        if (part)
            part->SetActive(false);
    VideoBinderComponent::SetCurrentVideoRender();
}
