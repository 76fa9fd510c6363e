/*
 * Lists songs for a show, either popular ones or those that match the typed words, and announces
 * the chosen one to two listeners. Each search takes a new turn in asked_. Its songs, its failure
 * or its timeout end up in MusicFresh, which fills the list and ends the turn, so that whatever
 * still comes from it is dropped. Rows fetch their own covers and hand them to the page, which
 * lets go of them when it is destroyed.
 */
#include "media/studio/UIPTKMusicCtr.h"

#include "animaker/UIAnMakerControl.h"
#include "chat/voice/PersonalChatVoice.h"
#include "engine/AssetUse.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/studio/UIPTKCtr.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(UIPTKMusicCtr, brask::uikit::BaseController)
DESCRIBE(UIPTKMusicView, brask::uikit::BaseView)
DESCRIBE(PTKMusicView, Behaviour, FIELDS(Recommend, Words, Loading, Nothing, Failed),
         METHODS(CloseView, Again))
DESCRIBE(PTKMusicItem, Behaviour, FIELDS(Musicname, Musicsonger, MusicPic), METHODS(UseBtnFun))

using brask::uikit::UIManager;

void UIPTKMusicCtr::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PTK_MUSIC,
            {this, [](const Any&) { UIManager::Inst()->PushView(EnumUIView::UIPTKMusicView); }});
}

void PTKMusicView::Created() {
    Words->ended.Add({this, &PTKMusicView::Search});
    // Without words the search asks for hot songs, so the page isn't bare before the user types.
    Search("");
}

void PTKMusicView::Destroyed() {
    for (const auto& cover : covers_)
        engine::LetGoOf(cover);
}
void PTKMusicView::Keep(const Ref<engine::Texture>& cover) {
    // Two rows may bring the same texture. It is kept once, so that Destroyed lets go of it once.
    if (!covers_.Contains(cover))
        covers_.push_back(cover);
}

void PTKMusicView::CloseView() {
    // This behaviour isn't the view itself, so the view is looked up by its id.
    if (auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIPTKMusicView))
        UIManager::Inst()->CloseView(view);
}

void PTKMusicView::Again() { Search(Words->Text()); }

void PTKMusicView::Search(const std::string& words) {
    constexpr float patience = 10; // seconds; without having joined it, the library never answers
    using Songs = List<Shared<SongDetailsStruct>>;
    asked_.Next();
    auto came = asked_.IfWanted(this, &PTKMusicView::MusicFresh);
    auto failed = asked_.IfWanted(this, &PTKMusicView::Fail);
    Nothing->SetActive(false);
    Failed->SetActive(false);
    const auto& library = PersonalChatVoice::Instance()->zeGoSDKConfig;
    if (library->IsEmpty())
        return MusicFresh({});
    Loading->SetActive(songs_.empty()); // the last songs can be chosen until the new ones come
    // The timeout belongs to the same turn as the answer. If songs come after 3 seconds,
    // MusicFresh moves the turn on and the call at 10 does nothing; if the call comes first, later
    // songs are ignored.
    engine::CallLater(this, patience, failed);
    if (!words.empty())
        return library->SearchSong(words, 1, {2, 3}, came, failed);
    library->TopSong(TopSongEnum::HotSong, 1, {1, 3},
                     [=](bool isThere, const Songs& songs) { isThere ? came(songs) : failed(); });
}

void PTKMusicView::MusicFresh(const List<Shared<SongDetailsStruct>>& songs) {
    asked_.Next();
    songs_ = songs;
    Loading->SetActive(false);
    Nothing->SetActive(songs.empty());
    Recommend->Start(int(songs.size()), this, &PTKMusicView::OnGetItemByIndex);
}

void PTKMusicView::Fail() {
    // This empties the list but also shows Nothing, so it has to come before the lines that put
    // Failed in its place.
    MusicFresh({});
    Nothing->SetActive(false);
    Failed->SetActive(true);
}

Ref<engine::ListRow> PTKMusicView::OnGetItemByIndex(const Ref<engine::ListView>& list, int index) {
    if (index < 0 || index >= int(songs_.size()))
        return {};
    auto row = list->NewRow("Item");
    row->Get<PTKMusicItem>()->SetItem(songs_[std::size_t(index)]);
    return row;
}

void PTKMusicView::Use(const Shared<SongDetailsStruct>& song) {
    CloseView();
    Watcher::Dispatch(UIPTKCtr::PTKMusicChange, song);
    Watcher::Dispatch(UIAnMakerControl::SetAniMakerMusic, song);
}

void PTKMusicItem::SetItem(const Shared<SongDetailsStruct>& song) {
    song_ = song;
    Musicname->SetText(engine::PeersText(song->song_name));
    Musicsonger->SetText(engine::PeersText(song->singer_name));
    // The row may have shown another song before, whose cover mustn't stay while the new one loads
    // or if there is none.
    ShowCover({});
    if (song->album_img.empty())
        return;
    auto show = [this, song](bool isThere, const Ref<engine::Texture>& cover) {
        if (!isThere)
            return;
        // The page keeps the cover even if the row has moved on, since it has to be let go of in
        // either case.
        ThisNode().GetAbove<PTKMusicView>()->Keep(cover);
        if (song == song_) // the row may show another one by now
            ShowCover(cover);
    };
    StartRoutine(ConstantUtils::GetNotSelfWebTexture(song->album_img, {this, show}));
}

void PTKMusicItem::ShowCover(const Ref<engine::Texture>& cover) {
    MusicPic->SetTexture(cover);
    MusicPic->ThisNode().Find("Icon")->SetActive(!cover);
}

void PTKMusicItem::UseBtnFun() { ThisNode().GetAbove<PTKMusicView>()->Use(song_); }
