// The part of DECAddComponentView for components without a panel of their own.
#include "commerce/shop/ShopProxy.h"
#include "components/courses/LaunchComponent.h"
#include "components/courses/ObstructObjComponent.h"
#include "components/framework/SceneElement.h"
#include "components/motion/TweenBinderSaveData.h"
#include "components/shopping/GeneralBuyComponent.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/components/AttrGroup.h"
#include "editor/components/DECAddComponentView.h"
#include "editor/components/DecComponentTotal.h"
#include "editor/components/libraries/GoodsListUI.h"
#include "engine/controls/Toggle.h"
#include "proto/records/PersonList.h"
#include "ui/attributes/DECAttrCreater.h"
#include "util/ConstantUtils.h"

#include <algorithm>

using namespace ObjComponentConfig;

// -- Numbers -------------------------------------------------------------------------------------------------------------

namespace {

// The label is shown; the field is a member's name, looked up when the program runs, so the
// compiler won't notice a wrong one.
struct Number {
    const char *label, *field;
};
// The key is compared with a record's componentkey, and the title heads the group. The numbers
// become rows in the order given.
struct Kind {
    std::string_view key;
    const char* title;
    std::vector<Number> numbers;
};

} // namespace

static const std::vector<Kind>& Kinds() {
    // Built at the first call and kept, so that the iterators CreateGroup gets from separate calls
    // belong to one vector. An empty list of numbers still gives a group: TweenBinderSave gets its
    // rows from AddMore.
    static const std::vector<Kind> kinds{
        {"SpringComponent", "弹簧", {{"弹力大小", "springpower"}}},
        {"WindComponent", "力场", {{"风力大小", "windpower"}}},
        {"BuffTriggerComponent",
         "加速带",
         {{"加速度", "buffpower"}, {"最大速度", "buffspeed"}, {"加速时间", "bufftime"}}},
        {"TransportComponent", "传送带", {{"移动速度", "transforportpower"}}},
        {"TimeCountComponent",
         "计时器",
         {{"消失延迟时间", "delay"},
          {"消失持续时间", "disappeartime"},
          {"出现持续时间", "appeartime"}}},
        {"BombComponent", "炸弹", {{"爆炸范围", "boomrange"}, {"爆炸力度", "boompower"}}},
        {"ObstructObjComponent", "推力挡板", {{"质量", "mass"}, {"摩擦力", "friction"}}},
        {"LaunchComponent", "发射器", {{"发射力度", "launchpower"}, {"发射频率", "launchrate"}}},
        {"PhysicMaterialComponent",
         "物理材质",
         {{"动摩擦力", "dynamicfriction"}, {"静摩擦力", "staticfriction"}, {"弹性", "bounciness"}}},
        {"TweenBinderSave", "移动路线", {}},
    };
    return kinds;
}

// Some records have their numbers as texts.
static void AddNumber(DECAttrCreater& rows, const Shared<Record>& record, const Number& number) {
    Any now = engine::GetField(*record, number.field);
    // The field has to be a std::string or a float. A text "2.5" is shown as 2.5, and what is
    // typed goes back as a text, so that the field keeps its type.
    const bool isText = now.Is<std::string>();
    const float value =
        isText ? ConstantUtils::StringToFloat(now.As<std::string>()) : now.As<float>();
    // Captures the record and the field's name but not the Number itself, because the ones in
    // AddMore are gone after their loop. The name is a literal and stays.
    rows.CreateFloatAttr(number.label, value, [record, field = number.field, isText](float typed) {
        engine::SetField(*record, field, isText ? Any(ToText(typed)) : Any(typed));
    });
}

// Adds rows that a plain table of numbers can't describe. Each cast yields null for a record of
// another type, so a component without such extras passes through unchanged.
static void AddMore(DECAttrCreater& rows, const Shared<ComponentData>& record) {
    // powertype holds the index of the choice as a text: "1" selects the second one, and picking
    // the first writes "0".
    if (auto board = record.As<ObstructObjComponentData>())
        rows.CreateEnumAttr("受力类型", {"扭矩力", "推力"},
                            ConstantUtils::StringToInt(board->powertype),
                            [board](int choice) { board->powertype = ToText(choice); });
    // These numbers belong to the bullet's own record, so a launcher without one gets no such
    // rows.
    if (auto launcher = record.As<LaunchComponentData>(); launcher && launcher->bulletdata)
        for (const Number& number :
             {Number{"炮弹重力", "bulletg"}, {"爆炸范围", "boomrange"}, {"爆炸力度", "boompower"}})
            AddNumber(rows, launcher->bulletdata, number);
    // An empty part gets no row but keeps its number: if the second of three is empty, the rows
    // are numbered 1 and 3.
    if (auto way = record.As<TweenBinderSaveData>())
        for (int i = 0; i < int(way->tweenSets.size()); ++i)
            if (const auto& part = way->tweenSets[std::size_t(i)])
                rows.CreateFloatAttr(Translated("时间") + ToText(i + 1), part->RunTimes,
                                     [part](float seconds) { part->RunTimes = seconds; });
}

// -- Groups --------------------------------------------------------------------------------------------------------------

void DECAddComponentView::CreateCompsAttrs(const Ref<SceneElement>& se) {
    // Everything is built anew from the element's records. What it sells takes another path,
    // because its rows need names that have to be asked for first.
    ClearCompsAttrs();
    for (const auto& record : se->ComDataTotal)
        if (record.As<GeneralBuySaveData>())
            AskForGoods(record);
        else
            CreateGroup(record);
}

void DECAddComponentView::ClearCompsAttrs() {
    // Comes with the clearing so that an answer still on its way to AskForGoods is no longer
    // wanted; it would otherwise add a group for the element shown before.
    groups_.Next();
    ConstantUtils::DestroyAllChildren(decComponentTotal->content);
}

// The frame that both kinds of group share. The caller gets DECAttrCreater from the same node, so
// the template has to carry it beside AttrGroup.
Ref<AttrGroup> DECAddComponentView::AddGroup(const std::string& title,
                                             const Shared<ComponentData>& record) {
    auto group = ConstantUtils::LoadResouces<AttrGroup>("UI/DECAddComponentView/AttrGroup",
                                                        decComponentTotal->content);
    group->Init(title, true);
    // Only 1 shows as on. Another value shows as off and stays in the record until the switch is
    // turned.
    group->enableTgl->SetOnSilently(record->enabled == 1);
    group->enableTgl->changed.Add({group, [record](bool isOn) { record->enabled = isOn ? 1 : 0; }});
    return group;
}

void DECAddComponentView::CreateGroup(const Shared<ComponentData>& record) {
    // A component whose key isn't in the table gets no group and no message.
    auto kind = std::ranges::find(Kinds(), std::string_view(record->componentkey), &Kind::key);
    if (kind == Kinds().end())
        return;
    auto& rows = *AddGroup(kind->title, record)->Get<DECAttrCreater>();
    for (const Number& number : kind->numbers)
        AddNumber(rows, record, number);
    AddMore(rows, record);
}

// -- What it sells -------------------------------------------------------------------------------------------------------

static void ShowGoods(const Ref<DECAttrCreater>& rows, const Shared<GeneralBuySaveData>& shop,
                      const std::vector<std::string>& types) {
    // Each change draws all the rows again through this. It holds copies of its arguments, as the
    // rows call it long after ShowGoods has returned.
    auto again = [=] { ShowGoods(rows, shop, types); };
    rows->ClearAllAttr();
    // shopMode counts from 1, with 0 for not chosen yet: 2 selects index 1, while 0 would give -1
    // and is raised to index 0.
    rows->CreateEnumAttr("商品类型", types, std::max(0, shop->shopMode - 1),
                         {rows, [=](int type) {
                              // The goods were picked under the type before, so they go when it
                              // changes. Index 1 is stored as 2.
                              shop->shopMode = type + 1;
                              shop->shopItems.clear();
                              again();
                          }});
    auto add = [=](const Shared<AnimatorEditor::PersonList>& pick) {
        // The shop gets an item of its own with the pick's id, name and icon, and doesn't hold on
        // to the pick.
        auto item = Create<ShopItem>();
        item->id = pick->guid;
        item->name = pick->info;
        item->icon = pick->pathUrl;
        shop->shopItems.push_back(item);
        again();
    };
    rows->CreateButtonAttr({}, "增加商品", {rows, [=] {
                                                shop->shopMode =
                                                    std::max(1, shop->shopMode); // as it shows
                                                DecComponentTotal::Instance()->goodsListUI->Enter(
                                                    ToText(shop->shopMode), {rows, add});
                                            }});
    // Each row holds its item and not an index, which would shift as others are deleted.
    for (const auto& item : shop->shopItems)
        rows->CreateButtonAttr(item->name, "删除", {rows, [=] {
                                                        shop->shopItems.Remove(item);
                                                        again();
                                                    }});
}

void DECAddComponentView::AskForGoods(const Shared<ComponentData>& record) {
    auto shop = record.As<GeneralBuySaveData>();
    // The group is made only when the types arrive, and only if ClearCompsAttrs hasn't run since
    // the question was sent.
    ShopProxy::GetShopGoodsTabTypes(
        groups_.IfWanted([this, shop](const List<Shared<ShopGoodsTabType>>& types) {
            // The order of the answer is kept, because ShowGoods turns a name's position into
            // shopMode.
            std::vector<std::string> names;
            for (const auto& type : types)
                names.push_back(type->goods_type_name);
            ShowGoods(AddGroup("通用购买", shop)->Get<DECAttrCreater>(), shop, names);
        }));
}
