/*
 * Turns a row of the table into effects on the user's avatar: a model, clips, buttons, speed, jump
 * and size. SetData() splits the row's settings, starts "NowAni" at once and hands the others to
 * Apply(), after a delay if the row has one. Clips for walking go into BagToolCtr, the numbers
 * into the player. Destroyed() sets size and speeds back, so a tool has to be gone before the next
 * one applies its own.
 */
#include "inventory/tools/BagToolPrefab.h"

#include "assets/download/Fetch.h"
#include "config/tables/rows/ThingRows.h"
#include "engine/scene/Tween.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/StillFree.h"
#include "ui/mvc/GameCustomEvent.h"

#include <algorithm>

DESCRIBE(BagToolPrefab, Behaviour)

// By their numbers in the table, with the settings that each kind knows.
struct ToolKind {
    const char* item_type;
    std::vector<std::string> keys;
};
static const ToolKind* KindOf(const CFG_Vantor_item& row) {
    static const ToolKind kinds[] = {
        {"1", {"idle", "walk", "run", "NowAni", "UI"}},                                   // a lamp
        {"2", {"NowAni", "UI", "time", "jump", "speed", "shape"}},                        // a spell
        {"5", {"idle", "walk", "run", "NowAni", "UI", "time", "jump", "speed", "shape"}}, // both
    };
    // A type that isn't listed gives null, which is how IsTool() turns a row down.
    auto kind = std::ranges::find(kinds, std::string(row.item_type), &ToolKind::item_type);
    return kind == std::end(kinds) ? nullptr : kind;
}
bool BagToolPrefab::IsTool(const CFG_Vantor_item& row) { return KindOf(row); }

using Settings = std::vector<std::pair<std::string, std::string>>;
static Settings SettingsOf(const CFG_Vantor_item& row) {
    Settings settings;
    for (const std::string& entry : engine::Split(row.item_extend, "|")) {
        // Only the first comma divides, so a value may hold more of them. "speed,1.5|UI" gives
        // ("speed", "1.5") and ("UI", "").
        auto comma = entry.find(',');
        settings.emplace_back(entry.substr(0, comma),
                              comma == entry.npos ? "" : entry.substr(comma + 1));
    }
    return settings;
}
bool BagToolPrefab::MakesFaster(const CFG_Vantor_item& row) {
    return std::ranges::any_of(SettingsOf(row), [](const auto& setting) {
        const auto& [key, value] = setting;
        // "speed,1.5" counts; "speed,1" and "speed,0.8" don't.
        return (key == "speed" || key == "jump") && engine::ToFloat(value) > 1;
    });
}

std::string BagToolPrefab::ItemId() const { return data ? std::string(data->id) : ""; }

// Only for rows that IsTool() accepts, since the keys of the row's kind are read here without a
// check for null.
void BagToolPrefab::SetData(const Shared<CFG_Vantor_item>& row, const std::string& newType) {
    data = row;
    type = newType;
    away_.Hold(RoomButtons::Moves);
    if (!row->item_prefab.empty())
        LoadModel();
    float delay = 0;
    Settings later;
    for (const auto& [key, value] : SettingsOf(*row)) {
        const auto& known = KindOf(*row)->keys;
        // In milliseconds: "delayTime,1500" makes 1.5 seconds. With other types the key falls
        // through to the error below.
        if (key == "delayTime" && row->item_type == "5")
            delay = engine::ToFloat(value) / 1000;
        else if (key == "NowAni")
            Apply(key, value);
        else if (std::ranges::find(known, key) != known.end())
            later.emplace_back(key, value);
        else if (!key.empty())
            Log::Error("缺少对应属性：" + key + ",需要更改配置");
    }
    // Copies the settings, because a delayed call runs when SetData() has long returned.
    auto apply = [=, this] {
        for (const auto& [key, value] : later)
            Apply(key, value);
    };
    if (delay > 0)
        engine::CallLater(this, delay, {this, apply}).SetRealTime();
    else
        apply();
}

void BagToolPrefab::LoadModel() {
    // Reads `type` only when the model is there, so a ChangeType() during the download still
    // counts.
    auto came = [this](const Ref<Node>& model) {
        tran_light = model ? model->Find("light") : nullptr;
        if (tran_light)
            tran_light->SetActive(type == "1");
    };
    FetchCopy(data->item_prefab, DownType::SceneDef, {this, came}, &ThisNode());
}

void BagToolPrefab::ChangeType(const std::string& newType) {
    type = newType;
    if (tran_light)
        tran_light->SetActive(type == "1");
}

// Also in a seat that its builder has made larger.
static void ShowSize(RoleBase& avatar) {
    Node& node = avatar.ThisNode();
    const Vector3 under = node.Parent() ? node.Parent()->Scale() : Vector3::One;
    // Divides out the parent's scale: size 1 in a seat of scale 2 becomes 0.5, which shows as 1
    // again. A scale of 0 or less is left out, as dividing by it would give no usable size.
    auto part = [&](float scale) { return scale > 0 ? avatar.size / scale : avatar.size; };
    node.SetLocalScale({part(under.x), part(under.y), part(under.z)});
}

static void Resize(RoleBase& avatar, float size) {
    avatar.size = size;
    ShowSize(avatar);
    if (avatar.Child) // a carried avatar keeps its own size
        ShowSize(*avatar.Child);
}

// Carries out one setting. "time,20000" puts the tool away 20 seconds after this call, so a delay
// before it comes on top. A "shape" of 0 or less changes nothing.
void BagToolPrefab::Apply(const std::string& key, const std::string& value) {
    auto tools = BagToolCtr::GetInstance();
    auto player = OwnPlayer();
    float number = engine::ToFloat(value, 1);
    // Takes a pointer to the member, so that one lambda serves all three clips. They are stored in
    // BagToolCtr, which clears them in Drop().
    auto keep = [&](Shared<engine::Clip> BagToolCtr::* clip) {
        DownLoadAni(value,
                    {this, [=](const Shared<engine::Clip>& came) { (*tools).*clip = came; }});
    };
    if (key == "idle")
        keep(&BagToolCtr::idleClip);
    else if (key == "walk")
        keep(&BagToolCtr::walkClip);
    else if (key == "run")
        keep(&BagToolCtr::runClip);
    else if (key == "NowAni")
        DownLoadAni(value, {this, [still = StillFree()](const Shared<engine::Clip>& came) {
                                if (still())
                                    PlayerController::GetInstance()->PlayerReserved(came);
                            }});
    else if (key == "UI")
        SendMessage(GameCustomEvent::OPEN_BAG_TOOL_VIEW, engine::ToInt(value));
    else if (key == "time")
        engine::CallLater(this, number / 1000, {tools, &BagToolCtr::UnUseBagTool}).SetRealTime();
    else if (key == "jump")
        player->jumpToolSpeed = number;
    else if (key == "speed")
        player->moveToolSpeed = number;
    else if (key == "shape" && number > 0)
        Resize(*player, number);
}

void BagToolPrefab::DownLoadAni(const std::string& name,
                                const Callback<Shared<engine::Clip>>& came) {
    // Without a clip or a player `came` isn't called at all, so those who pass it needn't check
    // for either.
    auto loaded = [=](const Shared<engine::Clip>& clip) {
        if (clip && OwnPlayer())
            came(clip);
    };
    FetchClip(name, {this, loaded});
}

// Also runs when the avatar goes.
void BagToolPrefab::Destroyed() {
    SendMessage(GameCustomEvent::ClOSE_BAG_TOOL_VIEW);
    auto player = OwnPlayer();
    if (!player)
        return;
    player->ChangeRideParameters(0);
    // 1 is the neutral factor. It is set whether or not this tool had changed the speeds.
    player->jumpToolSpeed = player->moveToolSpeed = 1;
    Resize(*player, 1);
}
