/*
 * Keeps one dictionary, keyed by the source text, and replaces it whole when the language changes.
 * Created() begins with built-in texts; InitLoaclConfig then takes those of the wanted version
 * from the client's content, the saved copy or the content server. Whatever the source, usable
 * texts end in SetLanguage, which also brings pages and listeners up to date. Requests may
 * overlap, so asked_ numbers them and shown_ keeps the number of the last one shown. Lookups
 * collect the source texts that the dictionary lacks, for ExportExist to write out.
 */
#include "config/language/MultipleLanguageManager.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/Downloader.h"
#include "config/GameDefine.h"
#include "config/PhoneKeys.h"
#include "config/account/MainAccountData.h"
#include "config/language/LanguageShown.h"
#include "engine/device/Device.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "engine/scene/Tween.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"
#include "util/MyMessageTool.h"

namespace MultipleLanguage {

DESCRIBE(MultipleLanguageManager, Singleton<MultipleLanguageManager>)

using engine::Files;

// -- Texts -------------------------------------------------------------------------------------------

static bool HoldsChinese(std::string_view text) {
    // NextCharacter moves `at` on, so the loop has no step of its own. The range covers the common
    // Chinese characters; Japanese kana and Chinese punctuation lie outside it.
    for (std::size_t at = 0; at < text.size();)
        if (char32_t c = engine::NextCharacter(text, at); c >= 0x4E00 && c <= 0x9FA5)
            return true;
    return false;
}

// The language of the texts in code and templates. Its dictionary has only the few that are English there.
static bool IsSource(const std::string& languageType) {
    // A part of the name is enough: "cn", "zh" and "zh-Hant" all count.
    return languageType.contains("cn") || languageType.contains("zh");
}

// Some languages say it otherwise for one thing: "1件商品" may stand beside "{0}件商品".
static std::string ForOne(std::string text, const std::vector<std::string>& args) {
    // Only places whose argument is "1" are written out. With the arguments "1" and "5", "{0}/{1}"
    // becomes "1/{1}", and the place that is left keeps its number for FormatTexts.
    for (std::size_t i = 0; i < args.size(); ++i)
        if (args[i] == "1")
            text = engine::Replace(text, "{" + ToText(i) + "}", "1");
    return text;
}

// A text without a translation comes back as it stands, with its arguments filled in.
std::string MultipleLanguageManager::MultipleLanguageText_Get(
    const std::string& text, const std::vector<std::string>& args) {
    if (engine::Trim(text).empty())
        return text;
    // Texts known to be missing skip the search and a further warning until the language changes.
    if (!mIgnoreText.contains(text)) {
        // The wording for one has to go first, or the general one would win wherever both exist.
        // With no argument "1" the two are the same.
        for (const std::string& wording : {ForOne(text, args), text})
            if (auto found = mDictionary.find(wording); found != mDictionary.end())
                return engine::FormatTexts(found->second, args);
        // While English is shown, a text without Chinese needs no translation and isn't noted as
        // missing.
        bool isEnglish = mLanguageType.contains("en") && !HoldsChinese(text);
        if (!isEnglish && !IsSource(mLanguageType)) // otherwise it is right as it stands
            AddNotExist(text);
    }
    return args.empty() ? text : engine::FormatTexts(text, args); // people write braces, too
}

// No error: what other people wrote is looked up too.
void MultipleLanguageManager::AddNotExist(const std::string& text) {
    Log::Warning(mLanguageType + "多语言不包含：" + text);
    // Only texts with Chinese are gathered for the export, each once. Others go to the ignored
    // ones, so names and chat in other scripts don't fill the list.
    if (!HoldsChinese(text))
        mIgnoreText.insert(text);
    else if (!notexist.Contains(text))
        notexist.push_back(text);
}

void MultipleLanguageManager::ExportExist() {
    std::string path = Files::DataFolder() + "/language/" +
                       MyMessageTool::GetSystemTime("yyyyMMdd-HHmmss") + ".log";
    // The list is emptied only after a successful write, so a failed export can be repeated with
    // nothing lost.
    if (auto written = Files::Write(path, engine::Join(notexist, "\n\n") + "\n\n"); !written) {
        Log::Error(written.error());
        return;
    }
    Log::Info("[export]: " + path);
    notexist.clear();
}

// -- The language ------------------------------------------------------------------------------------

std::string MultipleLanguageManager::GetSystemLanguage() {
    std::string tag = engine::Device::Language(); // "en-GB"
    // Without a "-" the search gives npos and the whole tag stays: "en-GB" becomes "en", "ja"
    // remains "ja".
    return tag.substr(0, tag.find('-'));
}

static std::string ChosenLanguage() {
    std::string chosen = GameTool::GetString(PhoneKeys::Language);
    // A stored choice goes before the phone's language; a blank one counts as none.
    return engine::Trim(chosen).empty() ? MultipleLanguageManager::GetSystemLanguage() : chosen;
}

// One object: each text with its translation.
static Result<Json> Parse(const Result<std::string>& file) {
    if (!file)
        return engine::Failure(file.error());
    auto texts = Json::Parse(*file);
    if (texts && !texts->IsObject())
        return engine::Failure("no object with texts");
    return texts;
}

static Result<Json> ReadBuiltIn(const std::string& languageType) {
    // All names of the source language share one file, so "cn" reads languages/zh.json.
    const std::string name = IsSource(languageType) ? "zh" : languageType;
    return Parse(engine::Content::Read("languages/" + name + ".json"));
}

void MultipleLanguageManager::Created() {
    Singleton::Created();
    Watcher::On(CustomUtils::LanguageChange, {this, &MultipleLanguageManager::OnLanguageChange});
    // English is tried only if the wanted language isn't built in. It is a stopgap: the preference
    // stays untouched, so InitLoaclConfig still asks for the wanted one.
    if (!SetBuiltIn(ChosenLanguage()) && !SetBuiltIn("en"))
        Log::Error("there are no English texts");
}

bool MultipleLanguageManager::SetBuiltIn(const std::string& languageType) {
    auto texts = ReadBuiltIn(languageType);
    if (texts)
        SetLanguage(languageType, *texts);
    return texts.has_value();
}

// One lost answer would leave the user with another language, or with older texts, until the next start.
void MultipleLanguageManager::InitLoaclConfig(const std::string& languageVersion) {
    // Counts losses over the whole run, not for each call, and PauseAfter turns the count into the
    // next pause. When it gives none, the attempts end.
    static PerWorld<int> timesLost;
    // Foretells the number that the call at the end will draw. With asked_ at 4 both are 5; if the
    // user then picks a language, asked_ becomes 6 and the waiting attempt does nothing.
    auto askLater = [=, this, number = asked_ + 1](bool isThere) {
        if (isThere)
            return;
        if (const auto pause = DownloadKind::PauseAfter((*timesLost)++))
            engine::CallLater(this, *pause,
                              {this, [=, this] {
                                   if (number == asked_) // otherwise the user has chosen one
                                       InitLoaclConfig(languageVersion);
                               }});
    };
    InitLoaclConfig(ChosenLanguage(), languageVersion, {this, askLater});
}

void MultipleLanguageManager::OnLanguageChange(const std::string& language,
                                               const Callback<bool>& action) {
    // An empty language means the phone's own, which isn't stored here.
    auto chosen = [=](bool isThere) {
        // A choice counts even if it is the phone's own language, which may change.
        if (isThere && !language.empty())
            GameTool::SetString(PhoneKeys::Language, language);
        action(isThere);
    };
    InitLoaclConfig(language.empty() ? GetSystemLanguage() : language,
                    *MainAccountData::language_version, Callback<bool>(chosen));
}

// The copy of what the content server sent.
static Result<std::string> FileOf(const std::string& version, const std::string& languageType) {
    // Version "12" and language "ja" give "12ja.json", so texts of another version are never
    // mistaken for these.
    return Files::Below(Files::DataFolder() + "/languages", version + languageType + ".json");
}

void MultipleLanguageManager::InitLoaclConfig(const std::string& languageType,
                                              const std::string& version,
                                              const Callback<bool>& action) {
    // The number is drawn when asking and compared when the texts arrive. Of requests 5 and 6, if
    // 6 is shown first, 5 reports false and changes nothing; if 5 comes first, 6 replaces it.
    Callback<Json> set = {this, [=, this, number = ++asked_](const Json& texts) {
                              if (number < shown_) // a later choice was here first
                                  return action(false);
                              shown_ = number;
                              // What the phone says is no choice, and may change.
                              if (languageType != ChosenLanguage())
                                  GameTool::SetString(PhoneKeys::Language, languageType);
                              // The preference is written before this, so listeners that read it
                              // already find the new language; the caller hears last, when
                              // everything shows it.
                              SetLanguage(languageType, texts);
                              action(true);
                          }};
    Callback<> fail = [action] { action(false); };
    // Needs no server. Even without a file an empty dictionary will do, because these texts are
    // right as they stand.
    if (IsSource(languageType))
        return set(ReadBuiltIn(languageType).value_or(Json::Object()));
    // Checked before any download, because DownCfgByCDN takes the value of the same path without
    // testing it.
    auto cached = FileOf(version, languageType);
    if (!cached) { // no name of a language
        Log::Warning(cached.error());
        return fail();
    }
    // With no version named, or the client's own, the built-in texts are as new as any known. The
    // content server is asked only for a language that isn't built in.
    if (engine::Trim(version).empty() || version == GameDefine::languageversion) {
        if (auto texts = ReadBuiltIn(languageType))
            return set(*texts);
        return DownCfgByCDN(languageType, version, set, fail);
    }
    if (!Files::IsFile(*cached))
        return DownCfgByCDN(languageType, version, set, fail);
    // A copy that can't be read or parsed is fetched again, and the new file is written over it.
    Files::ReadLater(*cached, {this, [=, this](const Result<std::string>& file) {
                                   if (auto texts = Parse(file))
                                       set(*texts);
                                   else
                                       DownCfgByCDN(languageType, version, set, fail);
                               }});
}

void MultipleLanguageManager::DownCfgByCDN(const std::string& languageType,
                                           const std::string& version, const Callback<Json>& set,
                                           const Callback<>& fail) {
    // With version "12" the path is "12/ja.json", without one just "ja.json". In the latter case
    // nothing is saved, since a copy is found again by its version.
    bool hasVersion = !engine::Trim(version).empty();
    auto finish = [=](const std::string& file) {
        // Parsed before it is saved, so a broken answer doesn't become the copy that later starts
        // would read.
        auto texts = Parse(file);
        if (!texts) {
            Log::Error(Format("the texts in {0} can't be read: {1}", languageType, texts.error()));
            return fail();
        }
        set(*texts);
        if (hasVersion)
            GameTool::WriteStrASync(FileOf(version, languageType).value(), file);
    };
    ResourceManager::GetInstance()->LoadJsonCDN((hasVersion ? version + "/" : "") + languageType +
                                                    ".json",
                                                {this, finish}, "language", fail, *cdn_url);
}

void MultipleLanguageManager::SetLanguage(const std::string& languageType, const Json& texts) {
    Log::Info("多语言  类型：" + languageType);
    // Runs before the dictionary is emptied, while the earlier translations can still be read.
    RememberCopies();
    mLanguageType = languageType;
    // What the earlier dictionary lacked may well be in the new one, so every text gets another
    // search.
    mIgnoreText.clear();
    mDictionary.clear();
    for (auto [text, translation] : texts.Members())
        mDictionary.emplace(text, translation.AsText());
    // Comes after the dictionary is filled, so that pages, and then the listeners, look texts up
    // in the new language.
    UpdateLanguageUIPrefab();
    Watcher::Dispatch(LanguageShown);
}

} // namespace MultipleLanguage
