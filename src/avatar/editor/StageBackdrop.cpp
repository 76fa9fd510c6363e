/*
 * Puts a photo or a studio's material on a sheet built in code, and hides the scenery while it
 * shows. A request is noted in wanted_ before anything is fetched, and an answer that no longer
 * matches it is dropped. The sheet is made when first needed and then used again. Lay gives it a
 * photo and has Fill size it by the last known view, so Fill may be called before or after the
 * photo comes.
 */
#include "avatar/editor/StageBackdrop.h"

#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "avatar/record/SaveData.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/gfx/Texture.h"

#include <cmath>

DESCRIBE(StageBackdrop, Behaviour, FIELDS(scenery, floor))

using engine::Material, engine::Mesh, engine::MeshRenderer;

constexpr float Side = 10;

// From the front edge of the floor, if there is one, up to the top of the wall: y and z.
static std::vector<Vector2> Profile(float floor) {
    // Without a floor it is a flat wall around the node's middle, from -5 to 5 in height.
    if (floor <= 0)
        return {{-Side / 2, 0}, {Side / 2, 0}};
    constexpr int Steps = 12;
    constexpr float Bend = 1.5f;
    // With a floor it runs level from z = -floor to 0, bends up in a quarter circle to height 1.5
    // at z = 1.5, and goes straight on to height 10.
    std::vector<Vector2> profile{{0, -floor}};
    for (int i = 0; i <= Steps; ++i) {
        float angle = engine::Pi / 2 * float(i) / Steps;
        profile.push_back({Bend * (1 - std::cos(angle)), Bend * std::sin(angle)});
    }
    profile.push_back({Side, Bend});
    return profile;
}

static Ref<Mesh> MakeSheet(float floor) {
    std::vector<Vector3> points;
    std::vector<Vector2> uvs;
    std::vector<std::uint32_t> triangles;
    auto profile = Profile(floor);
    // The photo is spread by the length along the profile, not by height, so that floor and bend
    // get their share of it unsqueezed.
    float length = 0;
    for (std::size_t i = 1; i < profile.size(); ++i)
        length += (profile[i] - profile[i - 1]).Length();
    float up = 0;
    for (std::size_t i = 0; i < profile.size(); ++i) {
        if (i > 0)
            up += (profile[i] - profile[i - 1]).Length();
        for (float across : {0.f, 1.f}) {
            points.push_back({(across - 0.5f) * Side, profile[i].x, profile[i].y});
            uvs.push_back({across, up / length});
        }
        if (i > 0) {
            // Each step of the profile adds a left and a right point. For i = 1 the strip between
            // points 0, 1 and 2, 3 becomes the triangles 0, 2, 3 and 0, 3, 1.
            auto at = std::uint32_t(2 * i);
            triangles.insert(triangles.end(), {at - 2, at, at + 1, at - 2, at + 1, at - 1});
        }
    }
    auto sheet = Create<Mesh>("backdrop");
    sheet->SetPoints(std::move(points));
    sheet->SetUvs(std::move(uvs));
    sheet->SetTriangles(0, std::move(triangles));
    sheet->ComputeNormals();
    return sheet;
}

Ref<MeshRenderer> StageBackdrop::Sheet() {
    if (!sheet_) {
        sheet_ = Create<Node>("sheet", &ThisNode())->Add<MeshRenderer>();
        sheet_->ThisNode().SetLayer(ThisNode().Layer()); // or the stage's camera doesn't see it
        sheet_->SetMesh(mesh_ = MakeSheet(floor));
        sheet_->SetCastsShadows(false);
    }
    return sheet_;
}

void StageBackdrop::Destroyed() {
    // The mesh and the photo's material are created here, so they are destroyed here; a studio's
    // material is fetched and left alone.
    Destroy(mesh_);
    Destroy(plain_);
}

void StageBackdrop::ShowSheet(bool isShown) {
    ThisNode().SetActive(isShown);
    for (const auto& part : scenery)
        if (part)
            part->SetActive(!isShown);
}

// -- What it shows -------------------------------------------------------------------------------------------

void StageBackdrop::ShowPhoto(const std::string& url, const Callback<>& lost) {
    wanted_ = url;
    if (url.empty())
        return ShowSheet(false);
    DownLoadController::GetInstance()->HeadIconDown(
        MainAccountData::Instance()->cdn_url + "/photo/" + url,
        {this, [=, this](const Ref<engine::Texture>& photo) {
             // A late answer does nothing at all: it neither shows its photo nor calls `lost`.
             if (wanted_ == url)
                 photo ? Lay(photo) : lost();
         }});
}

void StageBackdrop::ShowPhoto(const Ref<engine::Texture>& photo) {
    wanted_.clear(); // whatever is on its way comes too late
    Lay(photo);
}

void StageBackdrop::Lay(const Ref<engine::Texture>& photo) {
    auto sheet = Sheet();
    if (!plain_)
        plain_ = Create<Material>("unlit");
    plain_->SetTexture("_BaseMap", photo);
    sheet->SetMaterials({plain_});
    // Width by height, with at least 1 for the height against a division by zero. Fill needs it,
    // so it is set first.
    shape_ = float(photo->Width()) / float(std::max(photo->Height(), 1));
    Fill(view_, still_);
    ShowSheet(true);
}

void StageBackdrop::Fill(float view, float still) {
    view_ = view;
    still_ = still;
    // A photo of 300 by 200 has shape 1.5; for a view of 2 it grows by 4/3 and is then just as
    // wide as the view. A wider photo keeps its size.
    const float grow = std::max(1.0f, view_ / shape_);
    if (!sheet_)
        return;
    sheet_->ThisNode().SetLocalScale({shape_ * grow, grow, 1});
    // Growing moves a point away from the middle, and this takes it back: with `still` 0.2 and a
    // growth of 1.5, the point at height 2 goes to 3, and the shift is -1.
    sheet_->ThisNode().SetLocalPosition(Vector3::Up * (Side * still_ * (1 - grow)));
}

void StageBackdrop::ShowStudio(const std::string& material, const Callback<>& lost) {
    wanted_ = material;
    // A name that doesn't pass fetches nothing: the scenery comes back and `lost` isn't called.
    if (!VantaClient::IsAssetName(material)) // other people's looks name studios, too
        return ShowSheet(false);
    auto came = [=, this](const Ref<Material>& worn) {
        if (!worn)
            Log::Warning("3d材质路径错误 " + material);
        if (wanted_ != material)
            return;
        if (!worn)
            return lost();
        Sheet()->SetMaterials({worn});
        ShowSheet(true);
    };
    FetchMaterial(material, {this, came});
}
