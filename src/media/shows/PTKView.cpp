/*
 * Fetches a saved show, reads its texts and seats its avatars below objPar. EnterFun clears the
 * old cast and asks, OnShow has the poses read, LoadStr takes over the rest and starts the
 * avatars, and ContinueLoading counts them down before it hands out poses and faces. Replies and
 * late readings pass through show_, so that those of an earlier show are dropped. Damaged looks or
 * poses end in OnLost; other damaged parts are only logged.
 */
#include "media/shows/PTKView.h"

#include "animaker/stage/ShowAvatar.h"
#include "avatar/CustomManager.h"
#include "avatar/record/WebRequestUtility.h"
#include "net/http/SharedCall.h"
#include "scene/LoadController.h"
#include "scene/light/SceneVolume.h"

DESCRIBE(PTKView, Behaviour)

// -- Opening a show ------------------------------------------------------------------------------------------------

void PTKView::LoadFun(const Callback<>& out, const Callback<>& in, const Callback<>& back,
                      const std::string& album_id, const std::string& userid) {
    in();
    outAction = out;
    backAction = back;
    EnterFun(album_id, userid);
}

void PTKView::EnterFun(const std::string& show, const std::string& otherUid) {
    album = show;
    otheruid = otherUid;
    ClearPlayers();
    SharedCall::Form form{{"show_id", show}};
    // The owner is named only if given; an empty id leaves the field out.
    if (!otherUid.empty())
        form["uid"] = otherUid;
    // Next must come before IfWanted below, which ties both replies to this opening.
    show_.Next();
    auto known = [this](const Json& reply) { OnShow(reply["show"]); };
    auto refused = [this](const Json& refusal) { OnLost(refusal.Write()); };
    SharedCall::Ask(PROTOCOLS::showData, form, show_.IfWanted(known), show_.IfWanted(refused),
                    Asking::Quiet);
}

// A long text is read aside: what many avatars do for minutes takes seconds.
void PTKView::OnShow(const Json& show) {
    constexpr std::size_t Long = 1 << 20;
    const std::string text = show["show_json"].AsText();
    // The show is captured by copy, because reading aside ends after OnShow has returned.
    auto read = [this, show](const Clips& clips) {
        if (!LoadStr(show, clips))
            OnLost("it is damaged");
    };
    if (text.size() > Long)
        ShowTexts::ReadPosesAside(text, show_.IfWanted(read));
    else
        read(ShowTexts::ReadPoses(text.empty() ? ShowTexts::Nothing : text));
}

void PTKView::OnLost(const std::string& why) {
    Log::Error("the show " + album + " can't be shown: " + why);
}

bool PTKView::LoadStr(const Json& show, const Clips& clips) {
    auto read = [&](const char* field, auto reader) {
        const std::string text = show[field].AsText();
        auto value = reader(text.empty() ? ShowTexts::Nothing : text);
        if (!value)
            Log::Error(std::string(field) + ": " + value.error());
        return value;
    };
    auto scene = read("scene", &ShowTexts::ReadScene);
    auto looks = read("mould", &ShowTexts::ReadMoulds);
    if (!clips)
        Log::Error("show_json: " + clips.error());
    auto camera = read("camera", &ShowTexts::ReadCamera);
    auto music = read("music", &ShowTexts::ReadMusic);
    // The field "music" goes to two readers, for a song and for pieces; where one fails, its part
    // merely stays empty.
    auto pieces = read("music", &ShowTexts::ReadPieces);
    auto extend = read("extend", &ShowTexts::ReadExtend);
    // Tested only after every reader has run, so that the log names each damaged part.
    if (!looks || !clips)
        return false;
    poses = *clips;
    room = scene.value_or(""); // a damaged part of the rest is left out, and the show plays
    song = music.value_or("");
    cameraKeys = camera.value_or(AniKeys());
    extras = extend.value_or(ShowTexts::Extras());
    // Pieces in "extend" go before those in "music".
    if (extras.pieces.empty() && pieces)
        extras.pieces = *pieces;

    LoadSceneFromStr(room);
    // Set before the first CreatePlayer, since Bring may refuse a place at once and so count down
    // inside the loop. With three looks the third answer, good or bad, finishes the loading.
    loadMouldingNum = int(looks->size());
    for (const auto& [place, look] : *looks) {
        auto came = [this](bool) { ContinueLoading(); };
        CreatePlayer(look, AniCharacter(place + 1), {this, came});
    }
    // Nobody will call back, so the count goes from 0 to -1 and the loading ends here.
    // LoadFinishFun has then run before the music is asked for.
    if (looks->empty())
        ContinueLoading();
    if (!song.empty())
        LoadMusicFromStr(song);
    return true;
}

void PTKView::LoadSceneFromStr(const std::string& sceneId) {
    // Only a show without a scene is handled here; one with an id is left to subclasses.
    if (!sceneId.empty())
        return;
    LoadController::GetInstance()->CloseView();
    SceneVolume::GetInstance()->CreateVolume(10);
}

void PTKView::ContinueLoading() {
    if (--loadMouldingNum > 0)
        return;
    for (const auto& [place, clips] : poses)
        if (auto avatar = InPlace(AniCharacter(place + 1))) {
            const FaceKeys* face = extras.faces.Get(place);
            avatar->SetData(clips, face ? *face : FaceKeys());
        }
    LoadFinishFun();
}

// -- Who performs it -----------------------------------------------------------------------------------------------

std::string PTKView::Sign(AniCharacter place) const {
    // ClearPlayers must build the same name again to cancel a loading, so it depends on nothing
    // but the node and the place.
    return Format("{0}/{1}", ThisNode().Name(), EnumName(place));
}

Ref<AniCtr> PTKView::InPlace(AniCharacter place) const {
    // A place is known by the parent node, so P1 is whoever stands under child 0. objPar is read
    // for each living avatar and must be there.
    for (const auto& avatar : aniCtrs)
        if (avatar && avatar->ThisNode().Parent() == objPar->Child(int(place) - 1))
            return avatar;
    return {};
}

void PTKView::CreatePlayer(const std::string& look, AniCharacter place,
                           const Callback<bool>& done) {
    Bring(look, place, done);
}

void PTKView::CreatePlayer_Now(AniCharacter place, const Callback<bool>& done) {
    auto known = [=, this](const std::string& look) { Bring(look, place, done); };
    auto refused = [done](const Json&) { done(false); };
    VantaClient::WebRequestUtility::UserMouldCurrentData(
        Callback<std::string>(show_.IfWanted(known)), show_.IfWanted(refused));
}

void PTKView::Bring(const std::string& look, AniCharacter place, const Callback<bool>& done) {
    const int index = int(place) - 1;
    // A place the stage doesn't have is refused at once, before anything is loaded.
    if (!objPar || index < 0 || index >= objPar->ChildCount())
        return done(false);
    auto made = [=, this](const Ref<Node>& node) {
        if (!node)
            return done(false);
        // The old avatar goes only when the new one is there; if the making fails it stays.
        RemovePlayer(place);
        ShowAvatar::Hold(node);
        ShowAvatar::Place(node, objPar->Child(index));
        auto avatar = node->Add<AniCtr>();
        avatar->SetMoulldData(look);
        // Listed before ExtraChangePlayer and `done`, so that InPlace finds the avatar in both.
        aniCtrs.push_back(avatar);
        ExtraChangePlayer(avatar);
        done(true);
    };
    ShowAvatar::Make(Sign(place), look, {this, made}, build);
}

void PTKView::RemovePlayer(AniCharacter place) {
    if (auto avatar = InPlace(place)) {
        aniCtrs.Remove(avatar);
        Destroy(&avatar->ThisNode());
    }
}

void PTKView::ClearPlayers() {
    show_.Next(); // avatars that are on their way come too late
    // Loadings are cancelled even without a stage, but RemovePlayer needs objPar to find its
    // avatar.
    for (int place = int(AniCharacter::P1); place <= int(AniCharacter::P5); ++place) {
        CustomManager::Instance()->ClearLoadingPlayer(Sign(AniCharacter(place)));
        if (objPar)
            RemovePlayer(AniCharacter(place));
    }
    aniCtrs.clear(); // also those that went with their stage
}

void PTKView::Destroyed() { ClearPlayers(); }
