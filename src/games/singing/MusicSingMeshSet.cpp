/*
 * Finds stages among the placed things, shows the sung lines on them and moves the user on and
 * off. Lines arrive through Share or ReadAlong, end up in SetWord and are kept in sung_, apart
 * from the stage itself. Enter makes a stage the current one, and both SetWord and MovePerson work
 * on that one. MovePerson remembers the user's former position until they go back or turn out to
 * have sat down.
 */
#include "games/singing/MusicSingMeshSet.h"

#include "components/CLoadComponent.h"
#include "components/framework/SceneElement.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "games/singing/SingleDataController.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/others/FreePlace.h"
#include "proto/clients.pb.h"
#include "proto/room.pb.h"
#include "room/SharedKeys.h"
#include "scene/light/LightShowControll.h"

DESCRIBE(MusicSingMeshSet, Behaviour)

void MusicSingMeshSet::OnPlaced(SceneElement& element) {
    Node& thing = element.ThisNode();
    // The tag is checked first, so the parts of other things aren't searched for.
    auto box = thing.Tag() == "singmodel" ? thing.Find("singbox") : nullptr;
    if (!box)
        return;
    // A thing that is placed again gets its existing component back, with the idle lines it has
    // saved.
    box->GetOrAdd<MusicSingMeshSet>()->Enter(thing.Find("singpos"), thing.FindDeep("word"));
}

static constexpr const char* Words = "KRCSync";

void MusicSingMeshSet::Share() {
    SharedKeys::Hear<Protos::KRCSync>(Words, [](const Protos::KRCSync& words, const SharedBy&) {
        SetWord({words.Top, words.Mid, words.Down});
    });
}

void MusicSingMeshSet::ReadAlong(const Protos::State& singer) {
    // Told under the same key that Share listens to, so kept words take the same path as new ones.
    if (const auto* words = singer.Values.Get(Words))
        SharedKeys::Tell(Words, *words, {});
}

void MusicSingMeshSet::Enter(const Ref<Node>& point, const Ref<Node>& words) {
    point_ = point;
    // The idle lines are read once for each word node, before ShowWord overwrites them. Reading
    // them again during a song would take sung lines for idle ones.
    if (word != words) {
        word = words;
        ForLines([&](engine::Label& line, std::size_t i) { idle_[i] = line.Text(); });
        ShowWord();
    }
    *currentMusicMeshSet = this;
    LightShowControll::GetInstance()->Mute();
    if (auto songs = SingleDataController::Instance)
        songs->OpenInKtv();
}

// Kept even without a stage; Enter shows them on one that comes later.
void MusicSingMeshSet::SetWord(const std::array<std::string, 3>& lines) {
    *sung_ = lines;
    if (const auto& stage = *currentMusicMeshSet)
        stage->ShowWord();
}

void MusicSingMeshSet::ShowWord() const {
    // Three empty lines mean that nobody sings, and the idle lines return. A single filled line is
    // enough to count as sung.
    const bool isSung = *sung_ != std::array<std::string, 3>();
    ForLines([&](engine::Label& line, std::size_t i) {
        line.SetText(isSung ? engine::PeersText((*sung_)[i]) : Translated(idle_[i]));
    });
}

void MusicSingMeshSet::ForLines(
    const std::function<void(engine::Label& line, std::size_t i)>& body) const {
    if (!word)
        return;
    const auto& children = word->Children();
    // Stops at the shorter of both: two children fill two lines, and a fourth child is left alone.
    // A child without a label keeps its index, so the lines after it don't shift.
    for (std::size_t i = 0; i < std::min(children.size(), idle_.size()); ++i)
        if (auto label = children[i]->Get<engine::Label>())
            body(*label, i);
}

void MusicSingMeshSet::PutSinger(Vector3 place, float yaw) {
    auto player = PlayerController::GetInstance();
    player->PutGunAway();
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->SetCameraRotate(yaw, 0);
    player->LetGo(); // a thumb may rest on the stick
    player->SetRoleEuler({0, yaw, 0});
    player->SetRolePosition(FreePlace::At(place)); // whoever sang before may still stand there
}

void MusicSingMeshSet::MovePerson(bool isok) {
    const auto& stage = *currentMusicMeshSet;
    auto player = OwnPlayer();
    // The way back also needs a remembered position, so a second call with false does nothing.
    if (!stage || !stage->point_ || !player || (!isok && !stage->roleVector))
        return;
    // The user has sat down since, and stays there.
    if (!isok && CLoadComponent::GetInstance()->HasAvatar())
        return stage->roleVector.reset();
    // Comes before the position is set in either direction.
    PlayerController::GetInstance()->EndUse(); // it may sit
    if (!isok)
        return PlayerController::GetInstance()->SetRolePosition(
            FreePlace::At(*std::exchange(stage->roleVector, std::nullopt)));
    // Saved before PutSinger moves the user. At a second song they already stand on the stage, and
    // saving again would lose the place to return to.
    if (!stage->roleVector) // kept from the first of several songs in a row
        stage->roleVector = player->ThisNode().Position();
    // The singer faces against the point's own direction: a point at 90 gives 270.
    PutSinger(stage->point_->Position(), stage->point_->Angles().y + 180);
}
