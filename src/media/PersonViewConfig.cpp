/*
 * Sorts the tables for taking photos into lists by translated type name: backgrounds, effects,
 * styles for saving and poses. Init() fills them from JSON and keeps the three tables, so that
 * OnLanguage() can build everything anew from them. The GetPage functions then cut such lists into
 * pages.
 */
#include "media/PersonViewConfig.h"

#include "config/language/MultipleLanguageManager.h"

DESCRIBE(actiontype, Record,
         FIELDS(id, action_type_id, action_type_name, action_type_icon, action_type_desc,
                action_type_status))

static photobgtype TypeOf(const photobgdata& picture) {
    return photobgtype(engine::ToInt(picture.type));
}

static void ReadPictures(const Json& table,
                         const std::function<void(const Shared<photobgdata>&)>& add) {
    for (const Json& row : table.Items()) {
        auto picture = engine::FromJson<photobgdata>(row);
        // TypeOf() needs a whole number, so rows without one are left out here, before they reach
        // any list.
        if (!picture || !engine::ParseInteger(picture->type)) {
            Log::Warning("a picture for photos has no type: " + row.Write());
            continue;
        }
        picture->type_name = Translated(picture->type_name);
        PersonViewConfig::typedic.emplace(picture->type_name, TypeOf(*picture));
        add(picture);
    }
}

static PerWorld<Json> tables;

void PersonViewConfig::Init(const Json& data) {
    const Json &backgrounds = data["vantor_resource_photo"], &actions = data["vantor_action_type"],
               &effects = data["vantor_resource_photo_effect"];
    // Returns before anything is cleared, so data that lacks one of the tables leaves the lists as
    // they were.
    if (backgrounds.IsNull() || actions.IsNull() || effects.IsNull())
        return;
    typedic.clear(); // the tables may have been read before
    photobgdic.clear();
    photoeffectdic.clear();
    savestyledic.clear();
    actiontypedic.clear();
    actiondic.clear();
    photoactiondic.clear();

    ReadPictures(backgrounds, [](const auto& row) { photobgdic[row->type_name].push_back(row); });
    ReadPictures(effects, [](const auto& row) {
        // Filters go only into photoeffectdic; other effects go into savestyledic as well.
        if (TypeOf(*row) != photobgtype::filter)
            savestyledic[row->type_name].push_back(row);
        photoeffectdic[row->type_name].push_back(row);
    });
    for (const Json& row : actions.Items()) {
        auto kind = engine::FromJson<actiontype>(row);
        if (!kind)
            continue;
        const std::string name = kind->action_type_name = Translated(kind->action_type_name);
        const std::string id = kind->action_type_id;
        // Only these two kinds get into the lists of poses, while actiontypedic takes every kind
        // that could be read.
        if (id == "1" || id == "3") {
            actiondic.emplace(name, kind);
            photoactiondic.emplace(name, kind);
        }
        actiontypedic.emplace(name, id);
    }
    *tables = Json::Object({{"vantor_resource_photo", backgrounds},
                            {"vantor_action_type", actions},
                            {"vantor_resource_photo_effect", effects}});
}

void PersonViewConfig::OnLanguage() { Init(*tables); }

PersonViewConfig::Pictures PersonViewConfig::Stickers() {
    // The lists are keyed by translated names, so the lookup has to translate its key too. Without
    // such a list the result is empty.
    const auto* stickers = photoeffectdic.Get(Translated("贴图"));
    return stickers ? *stickers : Pictures();
}

template <class R>
static List<R> Page(const List<R>& rows, int page, int size) {
    List<R> part;
    if (page < 1 || size < 1)
        return part;
    // Pages count from 1: page 2 of size 8 starts at row 8, and of 10 rows it holds the last two.
    // A page past the end is empty.
    const auto first = std::size_t(page - 1) * size;
    for (std::size_t i = first; i < std::min(rows.size(), first + size); ++i)
        part.push_back(rows[i]);
    return part;
}
PersonViewConfig::Pictures PersonViewConfig::GetPageBg(const Pictures& arry, int page,
                                                       int pagesize) {
    return Page(arry, page, pagesize);
}
PersonViewConfig::Poses PersonViewConfig::GetPageAction(const Poses& arry, int page, int pagesize) {
    return Page(arry, page, pagesize);
}
