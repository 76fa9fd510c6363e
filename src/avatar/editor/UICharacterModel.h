// UICharacterModel: what there is to choose in the avatar editor: its pages, the kinds of things on each, and the things of
// a kind, page by page. What was fetched once is there at once the next time. Whoever shows it binds the names below.
// Not in use yet: IsCreate.
#pragma once

#include "avatar/editor/CharacterTopFunctionDefine.h"
#include "core/events/Watcher.h"
#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "ui/mvc/BaseModel.h"

class ElementListData;
class ElementTypeListData;
namespace VantaClient {
class UserElementSubTypeData;
enum class ECustomStyple;
} // namespace VantaClient

class UICharacterModel final : public brask::uikit::BaseModel {
    DESCRIBED(UICharacterModel)
    using Kind = Shared<ElementTypeListData>;
    using Kinds = List<Kind>;
    using Elements = List<Shared<ElementListData>>;

    static constexpr const char *TopFunctioin = "TopFunction", *FaceElementType = "FaceElementType",
                                *ClothElementType = "ClothElementType",
                                *BodyElementType = "BodyElementType",
                                *ManBodyElementType = "ManBodyElementType",
                                *CreateElementType = "CreateElementType",
                                *SceneElementType = "SceneElementType",
                                *MotionElementType = "MotionElementType",
                                *SpecialModelElementCatch = "SpecialModelElementCatch";
    static constexpr const char *CurElementTypeList = "CurElementTypeList", // what shows
        *CurElementType = "CurElementType", *CurElementList = "CurElementList",
                                *CurElementPage = "CurElementPage",
                                *CurSelectElement = "CurSelectElement"; // that the pad shapes
    static constexpr const char* Refused = "Refused"; // nothing can be had: a Callback<> asks again
    static constexpr Event<> OffersChanged{"UICharacterModel.OffersChanged"}; // of what is known

    static constexpr int Suits = 8, Special = 28, Photos = 1, Studios = 36; // kinds
    static constexpr int pagesize = 12;

    static Ref<UICharacterModel> Get();
    UICharacterModel();
    void Init() override;

    bool IsCreate() const { return isCreate; } // new users choose among other clothes
    void Open(bool isCreated);                 // the editor shows, maybe again

    // -- Kinds -------------------------------------------------------------------------------------------------
    void SwitchCurElementType(ECharacterTopFuntionType type);
    Kind CurType() const; // none while nothing is chosen
    template <class T>
    List<T> All(const char* name) const { // what stands under one of the names above
        auto value = GetData(name);
        return value ? value.As<List<T>>() : List<T>();
    }

    // -- Things ------------------------------------------------------------------------------------------------
    void GetLocalElement(const Kind& data); // what of it can be shaped
    void GetCurElement(const Kind& data);   // the first page
    void AddElementList();                  // the next one, unless it is under way
    // Every answer calls one of the two.
    void GetElement(const Kind& data, int page, const Callback<Elements>& done,
                    const Callback<>& refused);

private:
    void OnBought(const std::vector<std::string>& goods);
    void AskOffers();
    Elements KnownClothes() const;
    void SwitchTo(const char* name, const Kinds& kinds);
    void FetchKinds(const char* name, ECharacterTopFuntionType type);
    void ForgetOtherBody();
    void ForgetKinds(); // the server counts there what is new
    void LeaveKind();   // the next page may have none
    void Ask(int page);
    void Show(const Elements& elements, int page);

    void GetFaces(const Kind& data, const Callback<Elements>& done, const Callback<>& refused);
    void GetClothes(const Kind& data, int page, const Callback<Elements>& done,
                    const Callback<>& refused);
    void GetSuits(const Callback<Elements>& done, const Callback<>& refused);
    void GetStudios(const Kind& data, int page, const Callback<Elements>& done,
                    const Callback<>& refused);
    void GetMotions(const Kind& data, int page, const Callback<Elements>& done,
                    const Callback<>& refused);

    ECharacterTopFuntionType function_{};
    bool isCreate = false;
    int gender = -1;     // of the body for which the rest was fetched
    Latest asked_{this}; // for the kind that shows
    bool isPaging_ = false;
    UntilThere prices_{this}; // that have changed
    // By their kinds' names.
    Map<VantaClient::ECustomStyple, Map<std::string, Elements>> elementCatch;
    struct Shelf {
        int total = 0;
        Map<int, Elements> pages;
    };
    Map<std::string, Shelf> clothelementCatch; // by their kinds' numbers
};
