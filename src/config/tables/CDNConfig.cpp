/*
 * Loads the tables and the bundle sizes with one routine, IELoad, which a Document tells what
 * differs. It tries the device's copy, then built-in tables of the same version, then the server.
 * What it gets passes through SetTable or SetModelSize, and then the waiting action runs. The two
 * Jupde methods leave such an action, or run it at once if the data is there.
 */
#include "config/tables/CDNConfig.h"

#include "config/GameDefine.h"
#include "config/tables/BuiltInTables.h"
#include "config/tables/DataController.h"
#include "engine/files/Files.h"
#include "engine/web/WebRequest.h"
#include "platform/PalluPlatformSDK.h"
#include "util/GameTool.h"

DESCRIBE(TextureClass, Record, FIELDS(base64, width, height))
DESCRIBE(CDNConfig, Singleton<CDNConfig>)

using engine::Files;

// What differs between the two documents.
struct CDNConfig::Document {
    std::string source; // its name in analytics and in the data folder
    std::string file;   // its name on the content server
    Result<void> (CDNConfig::*set)(const Json&);
    // A pointer to the member, not a copy of the callback, so that an action left while the load
    // is running is still found at its end.
    Callback<> CDNConfig::* action; // of whoever waits
    int CDNConfig::* setBy;         // the number of the load that it came from
    // Null for the sizes, which have no built-in form. IELoad also clears it after use, so the
    // built-in tables are tried once per load.
    Result<Json> (*builtIn)() = nullptr;
};

void CDNConfig::LoadTable(const std::string& url, const std::string& version) {
    StartRoutine(IELoad({"table", "table.json", &CDNConfig::SetTable, &CDNConfig::mTableAction,
                         &CDNConfig::tablesFrom_, &BuiltInTables},
                        url, version));
}

void CDNConfig::LoadModelSize(const std::string& url, const std::string& version) {
    StartRoutine(
        IELoad({"modelsize", "modelsize_" + GameDefine::AppPlatformSign() + ".json",
                &CDNConfig::SetModelSize, &CDNConfig::mModelSizeAction, &CDNConfig::sizesFrom_},
               url, version));
}

static void Tell(const std::string& source, bool isDone, double seconds) {
    PalluPlatformSDK::GetInstance()->TaEvent("CDN_Download",
                                             Json::Object({{"source", source},
                                                           {"type", isDone ? "成功" : "开始"},
                                                           {"time", ToText(float(seconds))}})
                                                 .Write());
}

// The parameters are values because the routine goes on after its caller has returned; references
// could dangle.
Routine CDNConfig::IELoad(Document document, std::string url, std::string version) {
    double start = Clock::SinceStart();
    Tell(document.source, false, 0);
    // Numbers count across both documents. If load 1 and load 3 are for tables and 3 was set
    // first, tablesFrom_ is 3; load 1 then sets nothing and only reports whether its JSON was
    // readable. A failed set leaves the number alone, so an earlier load may still succeed.
    auto set = [&, number = ++loads_](const Result<Json>& json, const std::string& from) {
        if (number < this->*document.setBy) // a later load has set them already
            return json.has_value();
        Result<void> done = json ? (this->*document.set)(*json) : engine::Failure(json.error());
        if (!done)
            Log::Error(Format("{0} from {1}: {2}", document.source, from, done.error()));
        else
            this->*document.setBy = number;
        return done.has_value();
    };
    auto parse = [](const Result<std::string>& text) {
        return text ? Json::Parse(*text) : engine::Failure(text.error());
    };

    // Version "12" of the tables is kept as "12table.json", so another version doesn't pick it up.
    // Without a valid path nothing is read or written, but the download still runs.
    auto copy = Files::Below(Files::DataFolder(), version + document.source + ".json");
    bool isSet = copy && Files::IsFile(*copy) && set(parse(Files::Read(*copy)), *copy);
    if (!isSet && document.builtIn && version == GameDefine::cfgversion) {
        isSet = set(document.builtIn(), "content/tables");
        document.builtIn = nullptr;
    }

    auto finish = [&] {
        Tell(document.source, true, Clock::SinceStart() - start);
        // The member is emptied before the call, so the action runs once, and one that it leaves
        // itself isn't wiped out.
        std::exchange(this->*document.action, {})();
    };
    if (isSet) {
        finish();
        co_return;
    }

    // When the server takes its time, the user gets those that the client brings along: older ones are
    // better than an endless login. What arrives later is for the next start.
    auto setOlder = [&] {
        isSet = document.builtIn && set(document.builtIn(), "content/tables");
        document.builtIn = nullptr;
        if (isSet)
            finish();
    };
    // One limit for all attempts together, not for each: after ten seconds the older tables are
    // set while the request goes on.
    const double latest = Clock::Now() + Patience; // a sleep doesn't count
    // Version "12" gives "/config/12/table.json", a blank one "/config/table.json".
    std::string folder = engine::Trim(version).empty() ? "/config/" : "/config/" + version + "/";
    constexpr int attempts = 6;
    for (int attempt = 0; attempt < attempts; ++attempt) {
        auto request = engine::WebRequest::Get(url + folder + document.file);
        request->maxSize = engine::WebRequest::LongestText;
        request->timeout = LongestTransfer;
        request->Send();
        while (!request->IsDone()) {
            co_await NextFrame();
            if (document.builtIn && !isSet && Clock::Now() > latest)
                setOlder();
        }
        auto json =
            request->Succeeded() ? Json::Parse(request->Body()) : engine::Failure(request->Error());
        // Once older tables are in use, the download only has to parse, since it isn't set any
        // more. Otherwise it has to be set to count, and a failure leads to the next attempt.
        if (isSet ? !json : !set(json, request->Address()))
            continue;
        // Reached only by a body that passed the check above, so a broken download is never kept
        // for the next start.
        if (copy)
            GameTool::WriteStrASync(*copy, request->Body());
        if (!isSet)
            finish();
        co_return;
    }
    // All attempts failed, perhaps before the time limit, so the older tables may not have been
    // tried yet.
    if (!isSet)
        setOlder();
}

// -- Tables ------------------------------------------------------------------------------------------

Result<void> CDNConfig::SetTable(const Json& tables) {
    auto read = DataController::SetCfg(tables);
    // The flag stays as it was, so a failed reload doesn't take back tables that were set before.
    if (!read)
        return read;
    mTableIsOk = true;
    return {};
}

void CDNConfig::JupdeTableIsOk(const Callback<>& action) {
    JupdeModelSizeIsOk({});
    if (mTableIsOk)
        action();
    else
        mTableAction = action;
}

// -- Sizes -------------------------------------------------------------------------------------------

// One object: the path of each bundle with its size as a text.
Result<void> CDNConfig::SetModelSize(const Json& sizes) {
    if (!sizes.IsObject())
        return engine::Failure("no object with sizes");
    // A new object rather than a cleared one, because MainAccountData may share the former.
    mModelSize = Create<MainAccountData::ModelSizeData>();
    for (auto [path, size] : sizes.Members())
        mModelSize->model_size[std::string(path)] = size.AsText();
    if (MainAccountData::Instance())
        MainAccountData::Instance()->modelSize = mModelSize;
    return {};
}

void CDNConfig::JupdeModelSizeIsOk(const Callback<>& action) {
    if (!mModelSize) {
        mModelSizeAction = action;
        return;
    }
    // The account may have been created after the sizes arrived, when SetModelSize had nobody to
    // give them to.
    if (MainAccountData::Instance())
        MainAccountData::Instance()->modelSize = mModelSize;
    action();
}
