// The part of CDNConfig that keeps downloaded pictures.
#include "config/AppSettings.h"
#include "config/tables/CDNConfig.h"
#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "util/GameTool.h"

using engine::Files;
using engine::Texture;

// "https://content/icons/a.PNG" is kept in "pictures/icons_a.json".
static Result<std::string> FileOf(const std::string& path, const std::string& url) {
    std::string name = engine::ToLower(path);
    name = engine::Replace(name, url + "/", "");
    if (std::string host = AppSettings::Get("picture_host"); !host.empty())
        name = engine::Replace(name, host, "");
    name = engine::Replace(name, "/", "_");
    name = engine::Replace(engine::Replace(name, ".jpg", ".json"), ".png", ".json");
    return Files::Below(Files::DataFolder() + "/pictures", name);
}

Shared<TextureClass> CDNConfig::TextureToBase64(const Ref<Texture>& texture,
                                                const std::string& path) {
    // The ending in the path chooses the encoding, whatever the texture was made from; a path with
    // neither ending yields no record.
    bool isPng = path.contains(".png");
    if (!texture || (!isPng && !path.contains(".jpg")))
        return {};
    engine::Image image = engine::ReadImage(*texture);
    auto bytes = isPng ? image.ToPng() : image.ToJpeg();
    if (!bytes) {
        Log::Error(path + ": " + bytes.error());
        return {};
    }
    auto record = Create<TextureClass>();
    record->base64 = engine::ToBase64(*bytes);
    record->width = image.Width();
    record->height = image.Height();
    return record;
}

Ref<Texture> CDNConfig::Base64ToTexture(const Shared<TextureClass>& textureClass) {
    // No record, empty or broken base64 and bytes that are no picture all end in an empty Ref.
    if (!textureClass || textureClass->base64.empty())
        return {};
    auto bytes = engine::FromBase64(textureClass->base64);
    auto image = bytes ? engine::Image::Decode(*bytes) : engine::Failure(bytes.error());
    return image ? engine::MakeTexture(*image) : Ref<Texture>();
}

void CDNConfig::WriteTextureBase64(const Ref<Texture>& texture, const std::string& path,
                                   const std::string& url) {
    WriteTextureBase64(TextureToBase64(texture, path), path, url);
}

void CDNConfig::WriteTextureBase64(const Shared<TextureClass>& textureclass,
                                   const std::string& path, const std::string& url) {
    auto file = FileOf(path, url);
    // TextureToBase64 returns none for what it can't encode, and then nothing is written.
    if (textureclass && file)
        GameTool::WriteStrASync(*file, engine::ToJson(textureclass).Write());
}

// The action is called once on either path: immediately with none when there is no file, otherwise
// after the file has been read and the texture made.
void CDNConfig::ReadTextureBase64(const std::string& path, const std::string& url,
                                  const Callback<Ref<Texture>>& action) {
    auto file = FileOf(path, url);
    if (!file || !Files::IsFile(*file))
        return action({});
    GameTool::ReadStrASync(*file, [action](const Result<std::string>& text) {
        // The lambda holds its own copy of the text, since the reference may be gone by the time
        // it runs. A failed read, bad JSON or bad base64 becomes an empty value here, so that only
        // Decode has to report failure.
        auto decode = [file = text.value_or("")] {
            Json record = Json::Parse(file).value_or(Json());
            return engine::Image::Decode(
                engine::FromBase64(record["base64"].AsText()).value_or(""));
        };
        // A picture that can't be decoded still reaches the action, as a null texture.
        engine::MakeTextureLater(decode, {.mipMaps = true}, [action](const auto& texture) {
            action(texture.value_or(nullptr));
        });
    });
}
