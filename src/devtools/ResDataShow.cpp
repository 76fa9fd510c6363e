/*
 * Keeps running totals of what was downloaded and shows them on the panel's buttons and in a list.
 * Two events feed it: ResLoadAmount goes through Down into the categories, RateFlow through
 * LiuLiang into the traffic label. Show redraws the six button texts from the totals. A category
 * button goes through Select to ShowList, which copies that category into temp, and the list then
 * asks OnGetItemByIndex for its rows out of that copy.
 */
#include "devtools/ResDataShow.h"

#include "assets/download/DownLoadController.h"
#include "config/GameDefine.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Watcher.h"
#include "engine/controls/ListView.h"
#include "engine/files/Files.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "net/socket/Networker.h"
#include "npc/people/PlayerPathStatisticsCtr.h"
#include "ui/stack/UIManager.h"
#include "util/GameTool.h"

#include <cmath>

DESCRIBE(ResDataShow, Behaviour,
         FIELDS(resBtn, infoobj, liu, amount, prefabtext, cahngjingtext, texturetext, videotext,
                audiotext, loopListView2),
         METHODS(Click, CloseBtn, AllClick, PrefabClick, ChangJingClick, TextureClick, VideoClick,
                 AudioClick, Clear, ClearRes, ClearAccount, StartPatnClick, EndPathClick))

void ResDataShow::Open() {
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::System);
    auto panel = layer->GetBelow<ResDataShow>();
    if (!panel)
        panel = engine::BuildTemplate("UI/Debug/ResDataShow", layer)->Get<ResDataShow>();
    // CloseBtn only hides, so a panel found here may have its button switched off. infoobj stays
    // as it is, closed after CloseBtn.
    panel->resBtn->SetActive(true);
}

void ResDataShow::Created() {
    Watcher::On(DownLoadController::ResLoadAmount, {this, &ResDataShow::Down});
    Watcher::On(Networker::RateFlow, {this, &ResDataShow::LiuLiang});
    infoobj->SetActive(false);
    Show();
}

// -- Counting ----------------------------------------------------------------------------------------

void ResDataShow::Category::Add(const std::string& name, double size) {
    names.push_back(name);
    sizes.push_back(size);
    count += size;
}

// Type 2 brings a sum that replaces the old count, with no name for the list and no share in the
// total of category 0. Other types add to category 0, and 1 to 5 also to their own; a type outside
// that range counts in the total alone. Type 0 is kept out of the second Add, or it would count
// twice.
void ResDataShow::Down(int type, const std::string& name, double num) {
    if (type == 2) {
        categories[2].count = num;
    } else {
        categories[0].Add(name, num);
        if (type >= 1 && type <= 5)
            categories[type].Add(name, num);
    }
    Show();
}

// Sums up kilobytes and changes the unit above 1024: 1536 shows as 1.50M, while exactly 1024 is
// still given in KB.
void ResDataShow::LiuLiang(double flow) {
    _flow += flow;
    liu->SetText(_flow > 1024 ? engine::ToFixed(_flow / 1024, 2) + "M"
                              : engine::ToFixed(_flow, 2) + "KB");
}

static std::string Megabytes(double bytes) { return ToText(float(bytes / 1024 / 1024)) + "M"; }

void ResDataShow::Show() {
    const char* names[] = {"总下载量:", "预设体:", "其他:", "贴图:", "视频:", "音乐:"};
    Ref<engine::Label> labels[] = {amount,      prefabtext, cahngjingtext,
                                   texturetext, videotext,  audiotext};
    constexpr double Least = 1024 * 1024 / 100.0; // a button has no room for more digits
    // Rounds bytes to whole hundredths of a megabyte, 10485.76 bytes each: 1500000 is 143.05 of
    // them, so 143, which shows as 1.43M.
    for (int i = 0; i < 6; ++i)
        labels[i]->SetText(Translated(names[i]) + "     " +
                           Megabytes(std::round(categories[i].count / Least) * Least));
}

// -- The list ----------------------------------------------------------------------------------------

void ResDataShow::Select(int category) {
    // The exchange stores the new choice and yields the old one, so pressing the same button again
    // leaves the list alone.
    if (std::exchange(index, category) == category)
        return;
    ShowList(categories[category]);
}

void ResDataShow::ShowList(const Category& category) {
    // The rows are filled later from temp, so it has to be a copy: Clear passes a temporary that
    // is gone after the call.
    temp = category;
    int count = int(temp.names.size());
    // The first call starts the list and binds the row callback; later ones only change the count
    // and have the rows filled again.
    if (!loopListView2->IsStarted())
        return loopListView2->Start(count, this, &ResDataShow::OnGetItemByIndex);
    loopListView2->SetCount(count);
    loopListView2->Refresh();
}

Ref<engine::ListRow> ResDataShow::OnGetItemByIndex(const Ref<engine::ListView>& list, int row) {
    if (row < 0 || row >= int(temp.names.size()))
        return {};
    auto item = list->NewRow("DongTaiItem");
    // Add appends to names and sizes together, so one row number fits both.
    item->ThisNode().Find("res")->Get<engine::Label>()->SetText(temp.names[std::size_t(row)]);
    item->ThisNode().Find("amount")->Get<engine::Label>()->SetText(
        Megabytes(temp.sizes[std::size_t(row)]));
    return item;
}

// -- Buttons -----------------------------------------------------------------------------------------

void ResDataShow::Click() { infoobj->SetActive(!infoobj->IsSwitchedOn()); }

void ResDataShow::CloseBtn() {
    infoobj->SetActive(false);
    resBtn->SetActive(false);
}

void ResDataShow::Clear() {
    for (Category& category : categories)
        category = {};
    // With no category chosen, the next press of any category button gets past the check in
    // Select.
    index = -1;
    // Emptying the categories doesn't touch temp, so the list is emptied separately. The traffic
    // sum in _flow is kept.
    ShowList({});
    Show();
}

void ResDataShow::ClearRes() {
    // A folder that can't be removed is logged and the loop goes on; the counts are cleared in
    // either case. The names are appended without a slash, so the data path has to end in one.
    for (const char* folder :
         {"abs", "abload", "Album", "audio", "Mapping", "Texture", "video", "headicon"})
        if (auto removed = engine::Files::RemoveFolder(GameDefine::SetDataPath() + folder);
            !removed)
            Log::Error(removed.error());
    Clear();
}

void ResDataShow::ClearAccount() { GameTool::DeleteAllKey(); }
void ResDataShow::StartPatnClick() { PlayerPathStatisticsCtr::Instance()->StartRecord(); }
void ResDataShow::EndPathClick() { PlayerPathStatisticsCtr::Instance()->StopRecord(); }
