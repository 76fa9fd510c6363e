// Fetch: what is in a bundle, which is downloaded first if need be. None comes if it can't be had; who is
// gone by then isn't called.
//
//   FetchClip("disco", {this, &Npc::OnClip});
//   FetchCopy(gun->fxDesc, DownType::Fx, {this, came}, muzzle); // of its template, below the muzzle
#pragma once

#include "assets/download/DownType.h"

namespace engine {
struct Clip;
class Material;
class Texture;
} // namespace engine

// Below `parent`, if one is given; none when that is gone by then. Whoever no longer wants it destroys it.
void FetchCopy(const std::string& name, DownType type, const Callback<Ref<Node>>& came,
               const Ref<Node>& parent = {});
void FetchClip(const std::string& name, const Callback<Shared<engine::Clip>>& came);
void FetchMaterial(const std::string& name, const Callback<Ref<engine::Material>>& came);
void FetchTexture(const std::string& name, DownType type,
                  const Callback<Ref<engine::Texture>>& came);
