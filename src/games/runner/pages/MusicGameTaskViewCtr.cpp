/*
 * Opens a page of achievements on a message that carries the songs. The controller opens the view,
 * then hands the songs to the MusicGaneTask on its frame, which adds up the stars and starts the
 * list. The list asks back for its rows by index, and each row fills itself from one song. Closing
 * goes from the page to the controller through its static instance.
 */
#include "games/runner/pages/MusicGameTaskViewCtr.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "games/runner/RunBallGameList.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

using brask::uikit::UIManager;

DESCRIBE(MusicGameTaskItem, Behaviour, FIELDS(songIcon, txt_songName, txt_best, earned))
DESCRIBE(MusicGaneTask, Behaviour, FIELDS(list, txt_stars), METHODS(CloseView))
DESCRIBE(MusicGameTaskView, brask::uikit::BaseView)
DESCRIBE(MusicGameTaskViewCtr, brask::uikit::BaseController)

constexpr int Stars = 3; // of each song

void MusicGaneTask::SetData(const List<Shared<RunBallListData>>& songs) {
    songs_ = songs;
    int stars = 0;
    // Caps each song at 3, so the sum can't pass the maximum: songs with 2, 5 and 0 stars give 2 +
    // 3 + 0, shown as 5/9.
    for (const auto& song : songs_)
        stars += std::min(song->pass_star, Stars);
    txt_stars->SetText(Format("{0}/{1}", stars, int(songs_.size()) * Stars));
    list->Start(int(songs_.size()), this, &MusicGaneTask::OnGetItemByIndex);
}
Ref<engine::ListRow> MusicGaneTask::OnGetItemByIndex(const Ref<engine::ListView>& rows, int index) {
    // An index outside the songs gets an empty row instead of a read past the end.
    if (index < 0 || index >= int(songs_.size()))
        return {};
    auto row = rows->NewRow("item");
    row->Get<MusicGameTaskItem>()->SetData(*songs_[std::size_t(index)]);
    return row;
}
void MusicGaneTask::CloseView() { MusicGameTaskViewCtr::Instance()->CloseView(); }

void MusicGameTaskItem::SetData(const RunBallListData& song) {
    songIcon->SetFill(engine::Theme::Current().MoodOf(engine::ToLong(song.game_id)));
    PictureLoader::Show(songIcon, song.game_icon, DownType::Texture);
    txt_songName->SetText(engine::PeersText(song.game_name));
    // A score of 0 or less counts as no result, and words stand in for the number.
    txt_best->SetText(song.pass_score > 0 ? Format(Translated("最高分 {0}"), song.pass_score)
                                          : Translated("还没跳过"));
    // Sets every star both ways, so a row filled again keeps none of an earlier song: with
    // pass_star 2, the first two are on and the third is off.
    for (int i = 0; i < int(earned.size()); ++i)
        earned[std::size_t(i)]->SetActive(i < song.pass_star);
}

// -- Its page ------------------------------------------------------------------------------------------------------

void MusicGameTaskViewCtr::Init() {
    BaseController::Init();
    // Needed before the page's close button can work, since MusicGaneTask finds the controller
    // only through this.
    instance = this;
    BindMsg(GameCustomEvent::Open_MusicGameTask, {this, &MusicGameTaskViewCtr::OpenView});
}
void MusicGameTaskViewCtr::OpenView(const Any& songs) {
    // Must come first: the next line reaches the page through musicGameTaskView.
    UIManager::Open(musicGameTaskView, EnumUIView::MusicGameTaskView);
    musicGameTaskView->Frame()->Get<MusicGaneTask>()->SetData(
        songs.As<List<Shared<RunBallListData>>>());
}
void MusicGameTaskViewCtr::CloseView() {
    // Nothing to close if the page was never opened.
    if (musicGameTaskView)
        UIManager::Inst()->CloseView(musicGameTaskView);
}
