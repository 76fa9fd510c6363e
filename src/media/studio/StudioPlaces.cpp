/*
 * Passes what the user picks for a performance on to the PTKViewScene above the node. A place goes
 * through ShowPlaces, after the studio is paused. Moves come as a list from the server; choosing
 * one downloads its JSON, turns it into keys for each bone and gives the studio the clip. Each
 * choice of a move calls move_.Next(), so that the answer to an earlier one no longer counts.
 */
#include "media/studio/StudioPlaces.h"

#include "animaker/stage/AniPicMgrTool.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/web/WebRequest.h"
#include "media/studio/PTKViewScene.h"
#include "net/http/SharedCall.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(StudioPlaces, ShowPlaces)
DESCRIBE(StudioMoves, Behaviour, FIELDS(AniItem, Failed), METHODS(Load))

// -- Places --------------------------------------------------------------------------------------------------------

Ref<PTKViewScene> StudioPlaces::Studio() const { return ThisNode().GetAbove<PTKViewScene>(); }

void StudioPlaces::Choose(const Shared<ShowPlace>& place) {
    // Pauses before the base class acts, so that the show isn't running while its place changes.
    Studio()->PauseFun();
    ShowPlaces::Choose(place);
}
void StudioPlaces::Arrive(const Ref<Node>& birthPoint) { Studio()->Arrive(birthPoint); }
void StudioPlaces::ShowBareStage() {
    ShowPlaces::ShowBareStage();
    Studio()->ShowBareStage();
}

// -- Moves ---------------------------------------------------------------------------------------------------------

Ref<PTKViewScene> StudioMoves::Studio() const { return ThisNode().GetAbove<PTKViewScene>(); }

void StudioMoves::Created() {
    AniItem->SetActive(false);
    // Going back to everyone's own moves also drops a download still on its way. Its answer won't
    // run then, so the loading sign has to be ended here.
    auto own = [this] {
        move_.Next();
        loading_.Set(false);
        Studio()->PauseFun();
        Studio()->GiveOwn();
    };
    // This entry needs no server, so there is a choice even when the list is refused.
    AddItem("默认", {this, own})->FindDeep("Own")->SetActive(true);
    Load();
}

void StudioMoves::Load() {
    constexpr int Dances = 5;
    Failed->SetActive(false);
    auto refused = [this](const Json&) {
        Failed->SetLastSibling();
        Failed->SetActive(true);
    };
    const Callback<Shared<Action_SysList>> came(this, &StudioMoves::CreatePreAniClip);
    SharedCall::Ask(PROTOCOLS::useractionlist, {{"action_type_id", Dances}},
                    SharedCall::Read("", came), {this, refused}, Asking::Quiet);
}

Ref<Node> StudioMoves::AddItem(const std::string& name, const Callback<>& chosen) {
    auto item = AniItem->CopyAs("Move", AniItem->Parent());
    item->SetActive(true);
    item->FindDeep("Name")->Get<engine::Label>()->SetText(Translated(name));
    item->Get<engine::Button>()->clicked.Add(chosen);
    return item;
}

void StudioMoves::CreatePreAniClip(const Shared<Action_SysList>& moves) {
    for (const auto& move : moves->action_list) {
        if (move->action_json.empty())
            continue;
        // The click comes after this loop is over, so the callback keeps its own copy of the file
        // name.
        auto choose = [this, file = std::string(move->action_json)] { ReadClipByWeb(file); };
        auto item = AddItem(move->action_name, {this, choose});
        PictureLoader::Show(item->FindDeep("Icon")->Get<engine::Picture>(), move->action_icon,
                            DownType::Texture);
    }
}

// Keys that only turn a bone leave it where it was.
static AniClipData Clip(const AniDates& move) {
    AniClipData data;
    for (const auto& [bone, dates] : move) {
        std::vector<AniKey> keys;
        // The pose is carried along the keys of one bone: a key at 0 with place P and turn R, then
        // one at 5 with only turn S, gives P and S at 5. The next bone starts from a default pose
        // again.
        AniRoPos pose;
        for (const AniDate& date : dates) {
            if (date.hasPos)
                pose.pos = date.pos;
            if (date.hasRo)
                pose.ro = date.ro;
            keys.push_back({date.time, pose});
        }
        data[bone] = AniKeys(std::move(keys));
    }
    return data;
}

void StudioMoves::ReadClipByWeb(const std::string& file) {
    Studio()->PauseFun();
    loading_.Set(true);
    // Must come before IfWanted below, so that the new callback belongs to this choice and not to
    // the one just dropped.
    move_.Next();
    auto read = [this, file](const Shared<engine::WebRequest>& answer) {
        loading_.Set(false);
        // A failed download and an unreadable file both become an error in `move`, and so share
        // one way out.
        auto move = answer->Succeeded() ? AniPicMgrTool::ReadMove(answer->Body(), 2)
                                        : engine::Failure(answer->Error());
        if (!move) {
            Log::Error(file + ": " + move.error());
            return Toast("动作加载失败");
        }
        auto data = Clip(*move);
        const int length = AniPicMgrTool::GetAllTimeByAniClipData(data);
        AniClips clips;
        clips.push_back(Create<UIAniClipInfo>(length, 1, std::move(data)));
        Studio()->GiveAll(clips);
    };
    engine::WebRequest::Get(std::string(MainAccountData::Instance()->cdn_url) + "/json/" + file)
        ->Send(move_.IfWanted(read));
}
