// OutlineSetData: what people paint in a scene for building together: which part is chosen, which paints the server
// offers for it, and what each part wears. All copies of a thing are painted alike.
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"
#include "net/http/Meanwhile.h"

class BuildsData;
class LabelDataList;
class MatInfo;
namespace engine {
class Material;
class ModelOutline;
} // namespace engine

class OutlineSetData final : public AnimatorEditor::SingleClass<OutlineSetData> {
    DESCRIBED(OutlineSetData)

    // One of the chosen part's marks. With `isMat` its paints are asked for.
    void AddValue(const Ref<LabelDataList>& mark, bool isMat);
    void Clear(bool ClearAll); // chooses nothing; `ClearAll` also forgets all paint
    void ShowLines(bool show); // around the chosen part

    // -- The chosen part; others' paints do nothing ------------------------------------------------------------------
    bool IsOffered(const Shared<MatInfo>& info) const;
    void SelectIndexMat(const Shared<MatInfo>& info, const Ref<engine::Material>& material);
    void AddPreview(const Shared<MatInfo>& info);
    bool PreViewShop(const Shared<MatInfo>& info) const; // it is the one looked at

    // Wherever it is worn or offered.
    void AddBought(const std::string& mappingId);
    // After a refusal: an earlier yes may have been lost on its way.
    void AskIfBought(const std::string& mappingId, const Callback<>& isBought);
    List<Shared<MatInfo>> ToPay() const; // what is worn and not owned, each once

    // -- What stands there -------------------------------------------------------------------------------------------
    void Dress(const Ref<LabelDataList>& mark); // its part, as it was painted
    // The materials of a saved thing, one for each renderer; unchanged when nothing of it was painted.
    std::string MaterialsOf(const BuildsData& record, std::size_t renderers) const;

    Map<std::string, List<Shared<MatInfo>>> decors; // by the names of their kinds
    bool isSaved = true;                            // what is painted

private:
    struct Worn {
        Shared<MatInfo> info;
        Ref<engine::Material> material;
    };
    static std::string KeyOf(const LabelDataList& mark); // "lane_house_2"
    void AskFor(const LabelDataList& mark);
    void OnGetRefreshData(const Json& data, int index);
    void RefreshCommit();

    std::string key_; // of the chosen part, "" for none
    Latest choice_{this};
    List<Ref<engine::ModelOutline>> ListData;
    Map<std::string, Shared<MatInfo>> PreviewMat;
    Map<std::string, Worn> ApplyMats;
    Meanwhile<int> bought_; // by the paints' ids
};
