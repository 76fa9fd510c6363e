/*
 * Shows films two in a row, either recommended ones or, with Mine on, the user's own. ShowList
 * restarts UgcVideoList, which asks for shows, gathers them in pages_ and hands them to the cells.
 * A tap on one's own show leads to the editor, a tap on another to the player. Both are given
 * VideoToAnimator, which hides the hub and the bar, and a way back through AnimatorToVideo.
 */
#include "ugc/create/UgcVideoView.h"

#include "animaker/UIAnMakerControl.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/ListRow.h"
#include "engine/controls/Toggle.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/VideoPlayData.h"
#include "net/http/SharedCall.h"
#include "proto/records/RecommendVideoData.h"
#include "ugc/cloth/UICreateClothProxy.h"
#include "ugc/create/UgcCreateForm.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/MyMessageTool.h"

DESCRIBE(UgcVideoView, MoxForm, FIELDS(Mine), METHODS(Create))
DESCRIBE(UgcVideoCell, Behaviour, FIELDS(videoicon, head, lovecount, name, desc), METHODS(OnClick))
DESCRIBE(UgcVideoList, GrowingList)

// -- The tab -------------------------------------------------------------------------------------------------------

void UgcVideoView::OnAwake() {
    MoxForm::OnAwake();
    // The new state is not needed here, as ShowList reads it from Mine.
    Mine->changed.Add({this, [this](bool) { ShowList(); }});
}

void UgcVideoView::OpenForm() {
    MoxForm::OpenForm();
    ShowList();
}
void UgcVideoView::ShowList() { ThisNode().GetBelow<UgcVideoList>()->OpenList(Mine->IsOn()); }

void UgcVideoView::Edit(const std::string& showId) {
    // The state of Mine is copied now, because this page may be gone when the editor calls back;
    // for the same reason the callback does not hold the page.
    auto back = [isMine = Mine->IsOn()] {
        // First, so that the hub is asked for at this tab before the page is looked for. Setting
        // Mine afterwards reports a change, which loads the matching list.
        AnimatorToVideo();
        // Looked for anew: a show with a place of its own closes the page, and another one opens.
        if (auto page = Node::FindBehaviour<UgcVideoView>())
            page->Mine->SetOn(isMine);
    };
    UIAnMakerControl::Load(back, &VideoToAnimator, showId, "");
}

void UgcVideoView::VideoToAnimator() {
    // Hidden, not closed, and a view that does not exist is passed over.
    for (auto page : {EnumUIView::UgcCreateView, EnumUIView::HomeView})
        if (auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(page))
            view->Hide();
}

void UgcVideoView::AnimatorToVideo() {
    if (auto bar = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView))
        bar->Show();
    // The hub is asked for by its event, with the tab's index, and not through a page: this is
    // static, since the page where it began may have closed.
    Watcher::Dispatch(MoxEventType::OPEN_GUCCREATE_VIEW_ARGS, int(UgcTab::Videos));
}

// -- A show --------------------------------------------------------------------------------------------------------

void UgcVideoCell::Show(const Shared<RecommendVideoData>& show, bool isMine) {
    data = show;
    isMine_ = isMine;
    PictureLoader::Show(videoicon, show->album_url_show, DownType::Album);
    ConstantUtils::SetLargeNumber(lovecount, show->star_num);
    // A topic "dance" with the content "my day" reads "#dance  my day"; without a topic the
    // content stands alone. One's own shows have their time there instead.
    const std::string topic =
        show->topic_name.empty() ? "" : "#" + std::string(show->topic_name) + "  ";
    desc->SetText(isMine ? MyMessageTool::TimeShow(show->create_time)
                         : engine::PeersText(topic + std::string(show->content)));
    ThisNode().Find("Cover/Play")->SetActive(!isMine);
    // The parent goes as a whole for one's own shows. The head itself is switched separately,
    // since a show may come without a master.
    head->ThisNode().Parent()->SetActive(!isMine);
    head->ThisNode().SetActive(bool(show->master));
    // The name is emptied, or a cell that is used again would still show the maker of its last
    // show.
    if (!show->master)
        return name->SetText("");
    PictureLoader::ShowHead(head, show->master->avatar);
    name->SetText(engine::PeersText(show->master->nickname));
}

void UgcVideoCell::OnClick() {
    if (isMine_)
        return ThisNode().GetAbove<UgcVideoView>()->Edit(data->show_id);
    auto film = Create<VideoPlayData>();
    // The cover that the cell already shows goes along as the film's first picture.
    film->startTex = videoicon->Texture();
    film->url = data->album_url;
    film->showid = data->show_id;
    // A show without a master is passed on with an empty uid.
    film->uid = data->master ? data->master->user_id : Text();
    film->backAction = &UgcVideoView::AnimatorToVideo;
    film->inAction = &UgcVideoView::VideoToAnimator;
    SendMessage(GameCustomEvent::OPEN_VIDEO_VIEW, film);
}

// -- All of them ---------------------------------------------------------------------------------------------------

void UgcVideoList::OpenList(bool isMine) {
    // Both members are set before Restart, because Ask reads them: old pages would otherwise mix
    // with the new kind, or the count would go on from the old list.
    isMine_ = isMine;
    pages_ = {};
    Restart();
}

void UgcVideoList::Ask(const Callback<bool>& done) {
    if (isMine_) { // all at once
        const Callback<List<Shared<RecommendVideoData>>> came(this, [=, this](const auto& shows) {
            // The rows are added before done(true), so they are in pages_ when the list hears of
            // them. A refusal leaves pages_ untouched and reports done(false).
            pages_.Add(shows, 0, &RecommendVideoData::show_id);
            done(true);
        });
        return SharedCall::Ask(PROTOCOLS::showMine, {},
                               SharedCall::Read("show_list", IfWanted(came)),
                               IfWanted([done](const Json&) { done(false); }), Asking::Quiet);
    }
    constexpr int pageLength = 10;
    const Callback<List<Shared<RecommendVideoData>>, int> take(
        this, [=, this](const auto& shows, int total) {
            pages_.Add(shows, total, &RecommendVideoData::show_id);
            done(true);
        });
    // Asks for the page after pages_.page, so a list that OpenList has emptied starts over.
    UICreateClothProxy::Get()->GetShowRecommend(IfWanted(take), pages_.page + 1, pageLength,
                                                IfWanted([done](const Json&) { done(false); }));
}

void UgcVideoList::ShowRow(const Ref<engine::ListRow>& row, int index) {
    // Two shows to a row, so row 3 begins at show 6. Of 7 shows it fills one cell and switches the
    // other off; inactive cells are searched too, as a row used again may have one from before.
    // The 2 has to match the cells in the row's template.
    auto show = std::size_t(index) * 2;
    for (const auto& cell : row->ThisNode().GetAllBelow<UgcVideoCell>(Inactive::Include)) {
        cell->ThisNode().SetActive(show < pages_.rows.size());
        if (show < pages_.rows.size())
            cell->Show(pages_.rows[show++], isMine_);
    }
}
