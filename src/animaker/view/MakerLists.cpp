/*
 * Fills two lists with what the server offers, moves by kind and music, and hands the entry that
 * is tapped to the stage or to the music row. The entries are copies of a template node; a
 * template that is still switched on means that the list was not opened before and its handlers
 * have to be attached. Opening a list asks the server again, and a Latest drops replies that a
 * newer request has overtaken. The copies are kept in items_, which is cleared before new ones are
 * added.
 */
#include "animaker/view/MakerLists.h"

#include "animaker/MusicList.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/view/MakerMusic.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MakerClipLibrary, Behaviour, FIELDS(Kinds, AniClipNameItem, AniItemContentItem, Nothing))
DESCRIBE(AniMusic, Behaviour, FIELDS(item, AddMusicBtn, NoSong))

using engine::Button, engine::Label;

// The vector is emptied before the first node is destroyed, so it doesn't hold nodes that are
// going away.
static void Clear(std::vector<Ref<Node>>& items) {
    for (const auto& item : std::exchange(items, {}))
        Destroy(item);
}

// -- Moves ---------------------------------------------------------------------------------------------------------

void MakerClipLibrary::ShowClipView(bool shows) {
    ThisNode().SetActive(shows);
    if (!shows)
        return;
    // The template is on until PreAniViewInit has run, so the chips are made once. Later openings
    // load the kind that showed last.
    if (AniClipNameItem->IsSwitchedOn())
        PreAniViewInit();
    else
        ShowKind(kind_); // the user may have saved more moves
}

// The numbers of the kinds are their places, from 1.
void MakerClipLibrary::PreAniViewInit() {
    // The order counts: a kind's place is the number sent to the server, and the last place must
    // equal Own in ShowKind.
    constexpr const char* kinds[] = {"日常", "拍照", "表情", "情绪",  "舞蹈",
                                     "坐卧", "亲密", "其他", "自定义"};
    AniClipNameItem->SetActive(false);
    AniItemContentItem->SetActive(false);
    for (int i = 0; i < int(std::size(kinds)); ++i) {
        auto chip = AniClipNameItem->CopyAs(kinds[i], AniClipNameItem->Parent());
        chip->SetActive(true);
        chip->Find("Label")->Get<Label>()->SetText(Translated(kinds[i]));
        auto toggle = chip->Get<engine::Toggle>();
        toggle->changed.Add({this, [=, this](bool isOn) {
                                 if (isOn)
                                     ShowKind(i + 1);
                             }});
        toggle->tappedAgain.Add({this, [=, this] {
                                     if (items_.empty()) // it was refused
                                         ShowKind(i + 1);
                                 }});
        // Comes after the handlers, because switching the first chip on is what loads the first
        // list.
        if (i == 0)
            toggle->SetOn(true);
    }
}

void MakerClipLibrary::ShowKind(int kind) {
    constexpr int Own = 9;
    kind_ = kind;
    kind == Own ? PreAniViewCustomChange() : PreAniViewChange(kind);
}

void MakerClipLibrary::PreAniViewChange(int type) {
    // Empties the list at once and makes replies still under way unwanted. It must precede
    // IfWanted, or the new reply would be unwanted too.
    CreatePreAniClip({});
    auto take = [this](const Json& reply) {
        std::vector<Move> moves;
        // A row without a file is left out, as there would be nothing to load when it is tapped.
        for (const Json& row : reply["action_list"].Items())
            if (const std::string file = row["action_json"].AsText(); !file.empty())
                moves.push_back(
                    {row["action_name"].AsText(), row["action_icon"].AsText(), file, false});
        CreatePreAniClip(moves);
        // After CreatePreAniClip, which switches the note off.
        Nothing->SetActive(moves.empty());
    };
    SharedCall::Ask(PROTOCOLS::actionlist, {{"action_type_id", type}}, moves_.IfWanted(take),
                    &SharedCall::SayRefused, Asking::Quiet);
}

void MakerClipLibrary::PreAniViewCustomChange() {
    CreatePreAniClip({});
    auto take = [this](const Json& reply) {
        std::vector<Move> moves;
        int number = 0;
        for (const Json& name : reply["file_list"].Items()) {
            if (!name.AsText().empty())
                moves.push_back({Translated("自定义") + ToText(number), "", name.AsText(), true});
            // Nameless entries are counted as well, so a move's number stays its place in the
            // reply: "a", "", "b" become numbers 0 and 2.
            ++number;
        }
        CreatePreAniClip(moves);
        Nothing->SetActive(moves.empty());
    };
    SharedCall::Ask(PROTOCOLS::showFileList, {}, moves_.IfWanted(take), &SharedCall::Ignore);
}

void MakerClipLibrary::CreatePreAniClip(const std::vector<Move>& moves) {
    // Also when a reply is being shown: what was asked for before it is no longer wanted.
    moves_.Next();
    Clear(items_);
    Nothing->SetActive(false);
    for (const Move& move : moves) {
        auto cell = AniItemContentItem->CopyAs("Move", AniItemContentItem->Parent());
        cell->SetActive(true);
        cell->Find("Name")->Get<Label>()->SetText(Translated(move.name));
        auto icon = cell->Find("Icon")->Get<engine::Picture>();
        PictureLoader::Show(icon, move.icon, DownType::Texture);
        // Goes by the icon, not by isOwn, so a server's move without a picture gets this mark too.
        cell->Find("Own")->SetActive(move.icon.empty());
        // The handler keeps its own copy of the move, since the vector is gone by the time of a
        // tap.
        cell->Get<Button>()->clicked.Add({this, [this, move] { Take(move); }});
        items_.push_back(cell);
    }
}

void MakerClipLibrary::Take(const Move& move) {
    ShowClipView(false);
    const std::string server = MainAccountData::Instance()->cdn_url;
    // The two sorts lie in different folders and are read by different methods; the user's own
    // have no icon to pass on.
    if (move.isOwn)
        view_->Stage()->ReadClioByURLCustom(server + "/show/" + move.file);
    else
        view_->Stage()->ReadClipByURL(server + "/json/" + move.file, move.icon);
}

// -- Music ---------------------------------------------------------------------------------------------------------

void AniMusic::OnOpen() {
    ThisNode().SetActive(true);
    Clear(items_);
    // Runs at the first opening. Adding the handlers again would make one tap act several times.
    if (item->IsSwitchedOn()) {
        item->SetActive(false);
        AddMusicBtn->Get<Button>()->clicked.Add({this, &AniMusic::ChooseSong});
        NoSong->Get<Button>()->clicked.Add({this, &AniMusic::RemoveSong});
    }
    NoSong->SetActive(!uIAnimationMaker->NowShowMusic().empty());
    // Without this, the reply of an earlier opening could add its rows to those of this one.
    songs_.Next();
    auto show = [this](const Json& reply) {
        for (const auto& music : SharedCall::Rows<MusicList>(reply["music_list"])) {
            auto row = item->CopyAs("Music", item->Parent());
            row->SetActive(true);
            row->Find("Name")->Get<Label>()->SetText(engine::PeersText(music->music_name));
            PictureLoader::Show(row->Find("Icon")->Get<engine::Picture>(), music->music_icon,
                                DownType::Texture);
            // The name is copied, because the reply's rows don't outlive this handler's caller.
            row->Get<Button>()->clicked.Add({this, [this, name = std::string(music->music_name)] {
                                                 CloseFun();
                                                 uIAnimationMaker->Music()->AddMusic(name);
                                             }});
            items_.push_back(row);
        }
    };
    SharedCall::Ask(PROTOCOLS::showMusicList, {{"music_type", "1"}}, songs_.IfWanted(show),
                    &SharedCall::Ignore);
}

void AniMusic::RemoveSong() {
    CloseFun();
    // SetNowShowMusic redraws the song's row but leaves the timeline's length alone, hence the
    // next call.
    uIAnimationMaker->SetNowShowMusic("");
    uIAnimationMaker->RefeshKey(); // the show may be shorter
}

// The list stays open; MusicChange closes it once a song has been picked.
void AniMusic::ChooseSong() { uIAnimationMaker->Music()->ChooseSong(); }
