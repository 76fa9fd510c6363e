// CDNConfig: loads the designers' tables and the sizes of bundles, each in the version that the launch
// gateway names: from the copy of an earlier run, from the one that the client brings along, or from
// the content server. Only what could be read whole replaces anything.
// Not in use yet: Base64ToTexture.
#pragma once

#include "config/account/MainAccountData.h"
#include "core/Singleton.h"

namespace engine {
class Texture;
}

// A downloaded picture as it is kept in a file.
struct TextureClass final : Record {
    DESCRIBED(TextureClass)
    Text base64; // of the PNG or JPEG
    int width = 0, height = 0;
};

class CDNConfig final : public Singleton<CDNConfig> {
    DESCRIBED(CDNConfig)

    static constexpr float Patience = 10;         // seconds that a login waits for the server
    static constexpr float LongestTransfer = 120; // one that gets nowhere ends, too

    void LoadTable(const std::string& url, const std::string& version);
    void LoadModelSize(const std::string& url, const std::string& version);

    // Runs `action` once they are there, or now. One at a time: a later one takes its place.
    void JupdeTableIsOk(const Callback<>& action);
    void JupdeModelSizeIsOk(const Callback<>& action);

    // -- Pictures that were downloaded, by their address. `url` is the content server ----------------
    static Shared<TextureClass> TextureToBase64(const Ref<engine::Texture>& texture,
                                                const std::string& path);
    static Ref<engine::Texture> Base64ToTexture(const Shared<TextureClass>& textureClass);
    static void WriteTextureBase64(const Ref<engine::Texture>& texture, const std::string& path,
                                   const std::string& url);
    static void WriteTextureBase64(const Shared<TextureClass>& textureclass,
                                   const std::string& path, const std::string& url);
    static void ReadTextureBase64(
        const std::string& path, const std::string& url,
        const Callback<Ref<engine::Texture>>& action); // none when unknown

private:
    struct Document;
    Routine IELoad(Document document, std::string url, std::string version);
    Result<void> SetTable(const Json& tables);
    Result<void> SetModelSize(const Json& sizes);

    int loads_ = 0, tablesFrom_ = 0, sizesFrom_ = 0; // how many so far, and which one set each
    bool mTableIsOk = false;
    Callback<> mTableAction;
    Shared<MainAccountData::ModelSizeData> mModelSize; // none until it is there
    Callback<> mModelSizeAction;
};
