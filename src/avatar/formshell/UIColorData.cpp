/*
 * Keeps a short history of colours for each style and id in the default preferences, one JSON text
 * per slot. Slot 1 is the newest.
 */
#include "avatar/formshell/UIColorData.h"

#include "avatar/body/Slots.h"
#include "engine/files/Preferences.h"

namespace VantaClient {

DESCRIBE(UIColorData, Record, FIELDS(eCustomStyple, id, v3))

constexpr int Slots = 3;

static engine::Preferences& Settings() { return engine::Preferences::Default(); }
static std::string Key(ECustomStyple style, int id, int slot) {
    return Format("savecolor{0}/{1}/{2}", std::string(EnumName(style)), id, slot);
}

void UIColorData::Save(ECustomStyple style, int id, Colour colour) {
    // Works from the back so that nothing is overwritten before it is copied: slot 2 goes to 3,
    // then 1 to 2, and the old third colour is lost.
    for (int slot = Slots; slot > 1; --slot)
        if (auto before = Settings().GetText(Key(style, id, slot - 1)); !before.empty())
            Settings().SetText(Key(style, id, slot), before);
    auto data = Create<UIColorData>();
    data->eCustomStyple = style;
    data->id = id;
    data->v3 = {colour.r, colour.g, colour.b};
    Settings().SetText(Key(style, id, 1), engine::ToJson(data).Write());
    if (auto saved = Settings().Save(); !saved)
        Log::Warning(saved.error());
}

std::vector<Colour> UIColorData::Saved(ECustomStyple style, int id) {
    std::vector<Colour> colours;
    // A slot that doesn't parse is skipped, so the result may be shorter than Slots. Alpha isn't
    // stored and comes back as 1.
    for (int slot = 1; slot <= Slots; ++slot)
        if (auto json = Json::Parse(Settings().GetText(Key(style, id, slot))))
            if (auto data = engine::FromJson<UIColorData>(*json))
                colours.push_back({data->v3.x, data->v3.y, data->v3.z, 1});
    return colours;
}

} // namespace VantaClient
