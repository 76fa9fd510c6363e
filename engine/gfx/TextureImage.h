// Between pictures in memory (Image) and textures.
#pragma once

#include "engine/base/Callback.h"
#include "engine/gfx/Texture.h"
#include "engine/image/Image.h"

namespace engine {

// `info` says everything but the size and the format.
Ref<Texture> MakeTexture(const Image& image, TextureInfo info = {});
// The same without a long frame: another thread calls `read`, and the driver gets a large picture in steps. Who takes
// the texture owns it.
//   MakeTextureLater([bytes] { return Image::Decode(bytes); }, {.mipMaps = true}, {this, &Card::Show});
void MakeTextureLater(std::function<Result<Image>()> read, const TextureInfo& info,
                      const Callback<Result<Ref<Texture>>>& then);

// What is in a texture or was drawn into it.
Image ReadImage(const Texture& texture);
// As it is now, but told in one of the next frames, without waiting for the drawing to finish:
//   ReadImageLater(*camera->target, {this, &Eyedropper::Take});
void ReadImageLater(const Texture& texture, const Callback<Image>& then);
// The same as a JPEG, "" when there is none. Frames don't wait for that, either.
void ReadJpegLater(const Texture& texture, const Callback<std::string>& then);

Result<void> SavePng(const std::string& path, const Texture& texture);

} // namespace engine
