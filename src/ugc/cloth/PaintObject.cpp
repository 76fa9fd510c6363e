/*
 * Keeps a painting on a garment's material, either decoded from saved Base64 or made live by a
 * MeshPainting. Both ways end in Show, which swaps PaintTexture and destroys the one before.
 * MakePaintable has to succeed before Follow is called; from then on LateFrame copies changed
 * tiles to the texture, and GetSaveData encodes the same picture as a PNG for Reload.
 */
#include "ugc/cloth/PaintObject.h"

#include "engine/data/Encode.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/gfx/TextureImage.h"
#include "engine/painting/MeshPainting.h"

DESCRIBE(PaintObject, Behaviour)

using engine::PaintedPicture, engine::SeenMesh;

PaintObject::~PaintObject() = default;

// Garments are painted before they are worn, and so before this one runs.
Ref<engine::Material> PaintObject::Material() {
    if (!smr)
        smr = ThisNode().GetBelow<engine::SkinnedMeshRenderer>(Inactive::Include);
    return smr && smr->GetMesh() ? smr->OwnMaterial() : nullptr;
}

void PaintObject::Destroyed() { Destroy(PaintTexture); }

// -- What was saved ------------------------------------------------------------------------------------------

void PaintObject::Reload(const std::string& painting) {
    if (auto bytes = engine::FromBase64(painting))
        LoadFromData(*bytes);
    else
        Log::Warning("a painted garment has a bad picture: " + bytes.error());
}

void PaintObject::LoadFromData(const std::string& bytes) {
    // Makes earlier requests stale: a picture that finishes decoding after a newer request is
    // destroyed, not shown.
    picture_.Next();
    auto show = [this,
                 isWanted = picture_.StillWanted()](const Result<Ref<engine::Texture>>& picture) {
        if (!picture)
            Log::Warning("a painted garment has a bad picture: " + picture.error());
        else if (isWanted())
            Show(*picture);
        else
            Destroy(*picture);
    };
    engine::MakeTextureLater([bytes] { return engine::Image::Decode(bytes); }, {.mipMaps = true},
                             {this, show});
}

// Others may wear the same garment, so it gets a material of its own.
void PaintObject::Show(const Ref<engine::Texture>& picture) {
    // The old texture is destroyed only at the end, when the material no longer points to it.
    Ref<engine::Texture> before = std::exchange(PaintTexture, picture);
    if (auto material = Material()) {
        // Read before the map is replaced, so that the painting repeats or clamps as the garment's
        // own picture did.
        if (auto shown = material->GetTexture("_BaseMap"))
            picture->SetWrap(shown->Info().wrap);
        for (const char* name : {"_BaseMap", "_EmissionMap"})
            material->SetTexture(name, picture);
    }
    Destroy(before);
}

// -- Painting on it ------------------------------------------------------------------------------------------

bool PaintObject::MakePaintable() {
    auto material = Material();
    auto picture = material ? material->GetTexture("_BaseMap") : nullptr;
    if (!picture || picture->Info().format != engine::TextureInfo::Format::RGBA8)
        return false;
    // A saved picture still being decoded would otherwise replace the texture that LateFrame
    // writes to.
    picture_.Next();
    painting_ =
        std::make_unique<engine::MeshPainting>(*smr->GetMesh(), engine::ReadImage(*picture));
    Show(engine::MakeTexture(painting_->Picture().Picture(), {.mipMaps = true}));
    Follow();
    return true;
}

// Whoever looks at it looks straight ahead, to where z grows.
bool PaintObject::Follow() {
    constexpr float Still = 0.0005f;
    auto places = SeenMesh::PointsOf(*smr);
    // Compares with the places stored last, not with the last frame, so slow drift adds up until a
    // point is more than 0.0005 away; 0.0004 still counts as standing still.
    const auto& before = painting_->Surface().Places();
    bool hasMoved = places.size() != before.size();
    for (std::size_t i = 0; !hasMoved && i < places.size(); ++i)
        hasMoved = (places[i] - before[i]).LengthSquared() > Still * Still;
    if (hasMoved)
        painting_->Surface().SetPlaces(std::move(places));
    return hasMoved;
}

std::string PaintObject::GetSaveData() const {
    auto file = painting_ ? painting_->Picture().Picture().ToPng() : engine::Failure("no painting");
    if (!file) {
        Log::Error(file.error());
        return "";
    }
    std::string text = engine::ToBase64(*file);
    Log::Info("GetSaveData 1:" + ToText(file->size()));
    Log::Info("GetSaveData 2:" + ToText(text.size()));
    return text;
}

// However much was painted in this frame, it goes to the screen at once.
void PaintObject::LateFrame() {
    if (!painting_)
        return;
    const auto tiles = painting_->TakeChanged();
    if (tiles.empty())
        return;
    const PaintedPicture& painted = painting_->Picture();
    PaintedPicture::Area all = painted.AreaOf(tiles.front());
    for (const int tile : tiles) {
        const auto area = painted.AreaOf(tile);
        // The far edges are taken first, because they need the old left and upper. Tiles at left
        // 64 and left 0, both 32 wide, give right 96, then left 0 and width 96.
        const int right = std::max(all.left + all.width, area.left + area.width),
                  lower = std::max(all.upper + all.height, area.upper + area.height);
        all.left = std::min(all.left, area.left);
        all.upper = std::min(all.upper, area.upper);
        all.width = right - all.left;
        all.height = lower - all.upper;
    }
    // The area counts rows from the top, Update from the bottom: in a picture 1024 high, upper 100
    // and height 50 become 1024 - 100 - 50 = 874.
    PaintTexture->Update(all.left, painted.Picture().Height() - all.upper - all.height, all.width,
                         all.height, painted.Copy(all), engine::Rows::FromTop);
}
