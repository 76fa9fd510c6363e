// The looks that builders can give to a whole scene: sky, fog and glow.
#include "localserver/Accounts.h"
#include "localserver/Answers.h"

// Gives out and keeps the settings of a look, each under its scene_setting_id. What a user saves
// goes into the account under "looks", and that is searched before the ready-made looks, so a
// saved one hides the ready-made one with the same id. Looks travel as JSON text inside the JSON:
// written out here, parsed again when saved.
static Json Look(const Question& question) {
    const std::string id = question["scene_setting_id"];
    Json look = question.account->kept["looks"][id];
    if (look.IsNull()) {
        const Json all = Answers::Read("scene/sceneSettingData").value();
        look = all[id];
    }
    return look.IsNull() ? Refuse("404", "No such look")
                         : Json::Object({{"scene_setting_data", look.Write()}});
}

static Json Keep(const Question& question) {
    auto look = Json::Parse(question["scene_setting_data"]);
    // Text that parses to a number, a list or null is turned down too, so only objects get stored.
    if (!look || !look->IsObject())
        return Refuse("400", "That is no look");
    Json looks = question.account->kept["looks"];
    // The first look that a user saves finds nothing here to add to.
    if (looks.IsNull())
        looks = Json::Object({});
    question.account->kept.Set("looks", looks.Set(question["scene_setting_id"], *look));
    return Json::Object({});
}

const Answers::List sceneLookAnswers = {
    {"scene/sceneSettingData", &Look},
    {"scene/sceneSettingSave", &Keep},
};
