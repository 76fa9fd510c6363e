// The part of MainAccountData that asks the API for the tables, as scripts may. The client itself takes
// them from the content server: see CDNConfig.
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/DataController.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "net/http/SharedCall.h"
#include "platform/Funnel.h"
#include "util/GameTool.h"

using engine::Files;

// Both names are beginnings: with table version "7" the copy is "cfgFilePath7.json".
constexpr const char* tagcfgfilename = "cfgFilePath";
// Also the key of the preference that holds the version.
constexpr const char* modelsizefilename = "modelsizefilename";

// Passes a read error on, so callers test one result for reading and parsing alike.
static Result<Json> Parse(const Result<std::string>& file) {
    return file ? Json::Parse(*file) : engine::Failure(file.error());
}

static Result<Json> BuiltIn(const std::string& name) {
    // Built-in tables count only if the gateway names the very version that the client was built
    // with.
    if (*MainAccountData::table_version != GameDefine::cfgversion)
        return engine::Failure("the client brings another version along");
    return Parse(engine::Content::Read(name + GameDefine::cfgversion + ".json"));
}

// With the version in the name, a new table version finds no copy and so leads to a new request.
// Callers have to test the result, as Files::Below may refuse.
static Result<std::string> CopyOf(const std::string& name) {
    return Files::Below(Files::DataFolder(), name + *MainAccountData::table_version + ".json");
}

static Result<void> Use(const Result<Json>& reply) {
    if (!reply)
        return engine::Failure(reply.error());
    return DataController::SetCfg((*reply)["configs"]);
}

// Tries the built-in tables, then the saved copy, then the API. The callback runs only after
// SetCfg has accepted one of them.
void MainAccountData::JundgCfg(const Callback<>& configokcallback) {
    LoadModelSize();
    if (Use(BuiltIn(tagcfgfilename)))
        configokcallback();
    else
        persistentDataGet(configokcallback);
}

void MainAccountData::persistentDataGet(const Callback<>& configokcallback) {
    auto copy = CopyOf(tagcfgfilename);
    // The last source. If it is refused, or SetCfg doesn't take its tables, that is logged and
    // configokcallback isn't called.
    auto ask = [=] {
        auto fail = [](const std::string& why) {
            Funnel("Funnel_Config_Fail");
            Log::Error("未加载到配置表: " + why);
        };
        SharedCall::Ask(
            PROTOCOLS::Config, {},
            [=](const Json& reply) {
                if (auto used = Use(reply); !used)
                    return fail(used.error());
                // Saved only after Use has accepted the reply, so tables that SetCfg refuses don't
                // become the copy for the next start.
                if (copy)
                    GameTool::WriteStrASync(*copy, reply.Write());
                configokcallback();
            },
            [=](const Json& refusal) { fail(refusal["message"].AsText()); }, Asking::Quiet);
    };
    if (!copy || !Files::IsFile(*copy))
        return ask();
    // A copy that can't be read, parsed or used is no failure yet: the API is asked, and a good
    // reply is written over it.
    Files::ReadLater(*copy, [=](const Result<std::string>& file) {
        if (Use(Parse(file)))
            configokcallback();
        else
            ask();
    });
}

// Only keeps them for scripts; `modelSize` comes from the content server.
void MainAccountData::LoadModelSize() {
    auto copy = CopyOf(modelsizefilename);
    // Nothing is asked when the sizes are built in, when the copy has no valid path, or when it is
    // already there.
    if (BuiltIn(modelsizefilename) || !copy || Files::IsFile(*copy))
        return;
    SharedCall::Ask(
        PROTOCOLS::modelSize, {{"system", GameDefine::AppPlatformSign()}},
        [=](const Json& reply) {
            GameTool::SetString(modelsizefilename, *table_version);
            GameTool::WriteStrASync(*copy, reply.Write());
        },
        &SharedCall::Ignore, Asking::Quiet);
}
