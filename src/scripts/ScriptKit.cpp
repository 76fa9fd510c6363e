/*
 * Builds the globals through which scripts reach the client. Kits lists the tables and their
 * functions, and OpenScriptKit turns them into Lua tables, adds enums and named constants, and
 * last runs a piece of Lua that completes BaseView. Functions whose arguments vary, such as
 * events, questions and tips, look at the stack first and then choose a typed C++ function.
 * PushKitFunction later finds the functions of a listed type by name, in the same global tables,
 * so what scripts add to those is found as well.
 */
#include "scripts/ScriptKit.h"

#include "chat/heads/VoiceUISet.h"
#include "components/rules/EventHandleComponent.h"
#include "core/events/Watcher.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/socket/Networker.h"
#include "scene/loading/LoadView.h"
#include "scripts/ScriptValues.h"
#include "server/NetworkController.h"
#include "server/commands/CommadTable.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/older/EventTriggerListenerHotFix.h"
#include "ui/stack/UIManager.h"

using namespace brask::uikit;

// -- Buses ---------------------------------------------------------------------------------------------

// The string-keyed bus knows the types of its events, so scripts name them:
// Watcher.On("Task_Update_num", "int int", function(daily, growth) ... end)
namespace {

// One combination of event types, as text for scripts and as three plain functions for the client.
// The types are fixed when a Form is made, and the text picks among the forms at run time.
struct EventForm {
    std::string_view types;
    void (*on)(const std::string& name, ScriptFunction& heard);
    void (*off)(const std::string& name, ScriptFunction& heard);
    void (*dispatch)(lua_State* state, const std::string& name);
};

// The lambdas capture nothing, so they become function pointers and the whole form can be a
// constant.
template <class... A>
constexpr EventForm Form(std::string_view types) {
    return {types,
            [](const std::string& name, ScriptFunction& heard) {
                // Made from the record and the method. ScriptFunction::At gives the same record
                // for the same function, which is how Off can name what On has added.
                Callback<A...> hear(&heard, &ScriptFunction::Hear<A...>);
                Watcher::On<A...>(name, hear);
                // An event without data is heard under a second key, too, the one that
                // EventHandleComponent makes of the name. Off has to undo both.
                if constexpr (sizeof...(A) == 0)
                    Watcher::On(EventHandleComponent::EventOf(name), hear);
            },
            [](const std::string& name, ScriptFunction& heard) {
                Callback<A...> hear(&heard, &ScriptFunction::Hear<A...>);
                Watcher::Off<A...>(name, hear);
                if constexpr (sizeof...(A) == 0)
                    Watcher::Off(EventHandleComponent::EventOf(name), hear);
            },
            [](lua_State* state, const std::string& name) {
                // The name is at 1 and the types are at 2, so the data start at 3.
                int index = 2;
                // Braces make C++ evaluate from left to right, which the counting needs.
                // Dispatch("Task_Update_num", "int int", 3, 5) reads 3 at index 3 and 5 at index
                // 4.
                std::tuple<A...> arguments{Argument<A>::Read(state, ++index)...};
                std::apply([&](const A&... all) { Watcher::Dispatch<A...>(name, all...); },
                           arguments);
            }};
}

// The texts are compared as they are, with one space between two types. A combination that isn't
// listed here can't be named by scripts, so a new one needs a line of its own.
constexpr EventForm Forms[] = {
    Form<>(""),
    Form<bool>("bool"),
    Form<int>("int"),
    Form<float>("float"),
    Form<std::string>("string"),
    Form<Any>("any"),
    Form<int, int>("int int"),
    Form<float, float>("float float"),
    Form<bool, bool>("bool bool"),
    Form<std::string, int>("string int"),
    Form<std::string, std::string>("string string"),
};

const EventForm& FormAt(lua_State* state) {
    // Left out or nil means an event without data. The view points into Lua's own string, which
    // stays valid while it is on the stack.
    std::string_view types = luaL_optstring(state, 2, "");
    for (const EventForm& form : Forms)
        if (form.types == types)
            return form;
    // Left to the Guarded around the callers, Listen and DispatchEvent.
    throw Error(Format("no event takes \"{0}\"", types));
}

enum class Ear { On, Off };
template <Ear Which>
int Listen(lua_State* state) {
    return Guarded(state, [&] {
        // On and Off share these checks: a name at 1, the types at 2 and a function at 3. For an
        // event without data the types still need their place, as "" or nil.
        std::string name = luaL_checkstring(state, 1);
        luaL_checktype(state, 3, LUA_TFUNCTION);
        auto heard = ScriptFunction::At(state, 3);
        (Which == Ear::On ? FormAt(state).on : FormAt(state).off)(name, *heard);
        return 0;
    });
}
int DispatchEvent(lua_State* state) {
    return Guarded(state, [&] {
        // FormAt reads the types at 2, and the chosen form then reads as many values as it has
        // types.
        FormAt(state).dispatch(state, luaL_checkstring(state, 1));
        return 0;
    });
}

// Whether an id of the other bus comes with data is known before anybody listens: see MessageForms.
// A last argument that is left out means without.
template <class T, auto Plain, auto WithData>
int SendOn(lua_State* state) {
    // Counts the bus or view and the id as two. A nil that is written out counts as well:
    // Broadcast(id, nil) called on a bus has three and goes with data, Broadcast(id) without.
    return lua_gettop(state) < 3 ? Kit<Plain>(state) : Kit<WithData>(state);
}

// -- Views ---------------------------------------------------------------------------------------------

// The settings of a view that scripts read and write.
std::string& ViewSetting(BaseView& view, const std::string& name) {
    // A reference, so the caller can read the setting or assign to it: Setting and SetSetting both
    // come here. An unknown name throws, so a misspelt one doesn't pass unnoticed.
    ViewCfgTemplate& settings = view.ViewCfgData();
    if (name == "mPrefabPath")
        return settings.mPrefabPath;
    if (name == "mRootNodeLayer")
        return settings.mRootNodeLayer;
    if (name == "mCanvasSortLayer")
        return settings.mCanvasSortLayer;
    throw Error("a view has no setting " + name);
}

// ViewCfgData gives scripts a small table that holds nothing but the view. Since the settings
// aren't in it, reading or writing one calls the functions above: view:ViewCfgData().mPrefabPath =
// "a" becomes BaseView.SetSetting(view, "mPrefabPath", "a"). It needs the BaseView table and so
// runs after the list has been opened.
constexpr std::string_view ViewSettings = R"(
local Settings = {
    __index = function(settings, name) return BaseView.Setting(settings.view, name) end,
    __newindex = function(settings, name, value) BaseView.SetSetting(settings.view, name, value) end,
}
function BaseView.ViewCfgData(view) return setmetatable({view = view}, Settings) end
)";

// -- Messages and questions ------------------------------------------------------------------------------

void Ask(const std::string& title, const std::string& text, const Callback<bool>& answer,
         std::optional<bool> isShown, std::optional<float> alpha, std::optional<Colour> plate,
         const Any&, std::optional<std::string> yes, std::optional<std::string> no,
         const Ref<Node>& parent) {
    // Takes either nothing or a node, to go between the answer and the settings, so that the
    // defaults are written once for both ways. What scripts leave out becomes shown, 0.2, white,
    // "SURE" and "CANCEL".
    auto show = [&](const auto&... in) {
        HintBillboard::Show(title, text, answer, in..., isShown.value_or(true),
                            alpha.value_or(0.2f), plate.value_or(Colour::White), Colour::Clear,
                            yes.value_or("SURE"), no.value_or("CANCEL"));
    };
    parent ? show(NodeOf(parent)) : show();
}

// The node that it is to lie in may stand before what may be left out.
int ShowQuestion(lua_State* state) {
    // A fourth argument that is there and isn't a boolean is taken for the node. A boolean there
    // is already `isShown`.
    const bool isPlaced = !lua_isnoneornil(state, 4) && !lua_isboolean(state, 4);
    // Fills up with nil, or cuts off, to the number of arguments that Ask reads. Without this the
    // rotation would put the node into the wrong place.
    lua_settop(state, isPlaced ? 10 : 9);
    if (isPlaced)
        lua_rotate(state, 4, -1);
    return Kit<&Ask>(state);
}

// How fast it goes may stand before what is called at its end.
int OpenTip(lua_State* state) {
    using Tips = const Ref<PromptController>&;
    // Asks for the type itself, since lua_isnumber would also accept a text such as "2". Anything
    // else at 3 is read as what to call at the end.
    if (lua_type(state, 3) == LUA_TNUMBER)
        return Kit<+[](Tips tips, const std::string& text, float speed, const Callback<>& done) {
            tips->OpenPhotoGraph(text, speed, done);
        }>(state);
    return Kit<+[](Tips tips, const std::string& text, const Callback<>& done) {
        tips->OpenPhotoGraph(text, done);
    }>(state);
}

// -- Fingers -------------------------------------------------------------------------------------------

// What happens to a node, as scripts read it: node:Listen():onDrag(function(event) Turn(event.delta.x) end)
class ScriptPointerEvent final : public Record, public engine::PointerEvent {
    // Both a record, which scripts can hold, and an event with the engine's own fields.
    DESCRIBED(ScriptPointerEvent)

    ScriptPointerEvent() = default;
    // Copies the event, which arrives as a reference, so a script may keep the record after its
    // handler has returned.
    ScriptPointerEvent(const engine::PointerEvent& event) : engine::PointerEvent(event) {}
};
DESCRIBE(ScriptPointerEvent, Record,
         FIELDS(pointer, position, delta, pressPosition, clickCount, over, pressed, dragged))

// -- The classroom -------------------------------------------------------------------------------------

// What its scripts tell the server and the others there: NetworkController.CPrepareRequest(2)
template <auto Tell>
struct Teller;
// Takes the argument types from the method's own signature. A CLASSROOM line therefore needs just
// a name, and a changed signature in GameMessages carries over by itself.
template <class... A, void (GameMessages::*Tell)(A...)>
struct Teller<Tell> {
    // A static function, because Kit is given plain functions. The controller is fetched at each
    // call and not kept.
    static void Call(A... arguments) {
        (NetworkController::GetInstance().Get()->*Tell)(arguments...);
    }
};

// -- The list ------------------------------------------------------------------------------------------

struct Listed {
    // FindListed compares this by address, so a type should stand in the list once: a second entry
    // would not be found.
    const Type* type; // none: only functions
    const char* name;
    std::vector<luaL_Reg> functions = {};
    bool isBase = false; // script classes may derive from it
};

void Nothing() {} // so that an override may call its base's hook, which has run already

// Built at the first call and then kept unchanged, so pointers into it stay valid. The + before a
// lambda makes it a plain function pointer, which Kit can take as a template argument. Scripts see
// the first argument of most functions as `self`.
const std::vector<Listed>& Kits() {
    using V = const Ref<IView>&;
    using C = const Ref<IController>&;
    using N = const Ref<Node>&;
    static const std::vector<Listed> list = {
        {nullptr,
         "Watcher",
         {{"On", &Listen<Ear::On>}, {"Off", &Listen<Ear::Off>}, {"Dispatch", &DispatchEvent}}},

        {&Emvc::StaticType(),
         "Emvc",
         {{"Inst", &Kit<+[] { return Emvc::Inst(); }>},
          {"ControllerMgr", &Kit<+[](const Ref<Emvc>& emvc) { return emvc->ControllerMgr(); }>},
          {"EventBus", &Kit<+[](const Ref<Emvc>& emvc) { return emvc->EventBus(); }>},
          {"ProxyMgr", &Kit<+[](const Ref<Emvc>& emvc) { return emvc->ProxyMgr(); }>}}},
        {&EmvcController::StaticType(),
         "EmvcController",
         {{"GetController", &Kit<+[](const Ref<EmvcController>& all, EnumId id) {
               // The controller is handed out as an Object, the client's general form, and not by
               // its interface.
               return all->GetController(id).As<Object>();
           }>}}},
        {&EmvcProxy::StaticType(),
         "EmvcProxy",
         {{"GetProxy", &Kit<+[](const Ref<EmvcProxy>& all, EnumId id) {
               return all->GetProxy(id).As<Object>();
           }>},
          {"RegisterProxy",
           &Kit<+[](const Ref<EmvcProxy>& all, EnumId id, const Ref<IProxy>& proxy) {
               all->RegisterProxy(id, proxy);
           }>}}},
        {&UEventDispatcher::StaticType(),
         "UEventDispatcher",
         {{"AddListener", &Kit<+[](const Ref<UEventDispatcher>& bus, EnumId id,
                                   const Listener& heard) { bus->AddListener(id, heard); }>},
          {"RemoveListener", &Kit<+[](const Ref<UEventDispatcher>& bus, EnumId id,
                                      const Listener& heard) { bus->RemoveListener(id, heard); }>},
          {"AddDataListener",
           &Kit<+[](const Ref<UEventDispatcher>& bus, EnumId id, const DataListener& heard) {
               // The same C++ name as in AddListener: the type of `heard` chooses the overload. A
               // Lua function doesn't show whether it expects data, so scripts choose by the name
               // that they call.
               bus->AddListener(id, heard);
           }>},
          {"RemoveDataListener",
           &Kit<+[](const Ref<UEventDispatcher>& bus, EnumId id, const DataListener& heard) {
               // Has to be paired with AddDataListener, since RemoveListener goes by the other
               // type of listener.
               bus->RemoveListener(id, heard);
           }>},
          {"Broadcast",
           &SendOn<UEventDispatcher,
                   +[](const Ref<UEventDispatcher>& bus, EnumId id) { bus->Broadcast(id); },
                   +[](const Ref<UEventDispatcher>& bus, EnumId id, const Any& data) {
                       bus->Broadcast(id, data);
                   }>}}},

        {&UIManager::StaticType(),
         "UIManager",
         {{"Inst", &Kit<+[] { return UIManager::Inst(); }>},
          {"PushView", &Kit<+[](const Ref<UIManager>& views, EnumId id) {
               return views->PushView(id).As<Object>();
           }>},
          {"CloseView",
           &Kit<+[](const Ref<UIManager>& views, V view) { views->CloseView(view); }>}}},
        {&BaseView::StaticType(),
         "BaseView",
         {{"Show", &Kit<+[](V view, const Any& data) { view->Show(data); }>},
          {"Hide", &Kit<+[](V view) { view->Hide(); }>},
          {"Close", &Kit<+[](V view) { view->Close(); }>},
          {"Frame", &Kit<+[](const Ref<BaseView>& view) { return view->Frame(); }>},
          {"Setting", &Kit<+[](const Ref<BaseView>& view, const std::string& name) {
               // The lambda returns by value, so scripts get a copy of the text. They change the
               // setting through SetSetting.
               return ViewSetting(*view, name);
           }>},
          {"SetSetting", &Kit<+[](const Ref<BaseView>& view, const std::string& name,
                                  const std::string& value) { ViewSetting(*view, name) = value; }>},
          {"SendMessage",
           &SendOn<BaseView, +[](V view, EnumId id) { view->SendMessage(id); },
                   +[](V view, EnumId id, const Any& data) { view->SendMessage(id, data); }>},
          {"BindMsg",
           &Kit<+[](V view, EnumId id, const Listener& heard) { view->BindMsg(id, heard); }>},
          {"BindDataMsg",
           &Kit<+[](V view, EnumId id, const DataListener& heard) { view->BindMsg(id, heard); }>},
          {"ListenerViewEvent", &Kit<+[](V view, EnumId id, const Listener& heard) {
               view->ListenerViewEvent(id, heard);
           }>},
          {"OnInit", &Kit<&Nothing>},
          {"OnCreate", &Kit<&Nothing>},
          {"OnActive", &Kit<&Nothing>},
          {"OnDeactive", &Kit<&Nothing>},
          {"OnDestroy", &Kit<&Nothing>}},
         true},
        {&LoadView::StaticType(),
         "LoadView",
         {{"SetFallLoad",
           &Kit<+[](const Ref<LoadView>& view, bool isWide) { view->SetFallLoad(isWide); }>}}},
        {&BaseController::StaticType(),
         "BaseController",
         {{"Init", &Kit<&Nothing>},
          {"BindMsg",
           &Kit<+[](C self, EnumId id, const Listener& heard) { self->BindMsg(id, heard); }>},
          {"BindDataMsg",
           &Kit<+[](C self, EnumId id, const DataListener& heard) { self->BindMsg(id, heard); }>},
          {"SendMessage",
           &SendOn<BaseController, +[](C self, EnumId id) { self->SendMessage(id); },
                   +[](C self, EnumId id, const Any& data) { self->SendMessage(id, data); }>},
          {"PushView", &Kit<+[](C self, V view, const Any& data) { self->PushView(view, data); }>},
          {"PopView", &Kit<+[](C self, V view) { self->PopView(view); }>},
          {"DestroyView", &Kit<+[](C self, EnumId id) { self->DestroyView(id); }>},
          {"GetView", &Kit<+[](C self, EnumId id) { return self->GetView(id).As<Object>(); }>}},
         true},
        {&BaseModel::StaticType(),
         "BaseModel",
         {{"GetData", &Kit<+[](const Ref<IModel>& model, const std::string& name) {
               // Model data are reached by name and passed on as Any, so a new field needs no new
               // function here.
               return model->GetData(name);
           }>},
          {"UpdateData", &Kit<+[](const Ref<IModel>& model, const std::string& name,
                                  const Any& value) { model->UpdateData(name, value); }>},
          {"BindData", &Kit<+[](const Ref<IModel>& model, const std::string& name,
                                const DataListener& heard) { model->BindData(name, heard); }>},
          {"UnBindData", &Kit<+[](const Ref<IModel>& model, const std::string& name,
                                  const DataListener& heard) { model->UnBindData(name, heard); }>}},
         true},
        {&BaseProxy::StaticType(),
         "BaseProxy",
         {{"BindMessage", &Kit<+[](const Ref<IProxy>& proxy, EnumId id, const Listener& heard) {
               proxy->BindMessage(id, heard);
           }>}},
         true},

        {nullptr,
         "UniversalHnit",
         {{"Show", &Kit<+[](float time, const std::string& text, std::optional<std::string> layer) {
               // A script that names no layer gets its hint on the System one.
               UniversalHnit::Show(time, text, layer.value_or(UILayer::System));
           }>}}},
        {nullptr, "HintBillboard", {{"Show", &ShowQuestion}}},
        {&PromptController::StaticType(),
         "PromptController",
         {{"Instance", &Kit<+[] { return PromptController::Instance(); }>},
          {"OpenPhotoGraph", &OpenTip}}},

        // Bodies are encoded messages.
        {&Networker::StaticType(),
         "Networker",
         {{"GetInstance", &Kit<+[] { return Networker::GetInstance(); }>},
          {"Send", &Kit<+[](const Ref<Networker>& link, int id, const std::string& body) {
               Network::MessageInfo info{static_cast<Network::Opcode>(id)};
               // A Lua string carries its length, so a body may contain zero bytes.
               info.Message = body;
               link->Send(info);
           }>}}},

        // Answers to what scripts ask at a card table come once they register them. All others come by themselves:
        // NetworkController.RegisterCommand(954); Watcher.On("SocketEvent_954", "any", function(cards) ... end)
        {nullptr,
         "NetworkController",
         {{"RegisterCommand", &Kit<+[](int id) {
               // The row for the answer is made here, from the number alone, so a script can ask
               // for an answer that the client was not built to read.
               NetworkController::GetInstance()->RegisterCommand(
                   std::uint16_t(id), CommadRow::ForScripts(Network::Opcode(id)));
           }>},
#define CLASSROOM(Name_) {#Name_, &Kit<&Teller<&GameMessages::Name_>::Call>}
          CLASSROOM(CPrepareRequest),
          CLASSROOM(CEnterClassroomNotify),
          CLASSROOM(CLeaveClassroomNotify),
          CLASSROOM(CTeacherApplyNotify),
          CLASSROOM(CStudentScoreNotify),
          CLASSROOM(CTeacherScoreNotify),
          CLASSROOM(CStudentResultNotify),
          CLASSROOM(CTruancyCaughtNotify),
          CLASSROOM(CStudentRaiseHandsNotify),
          CLASSROOM(CStudentScoreRequest),
          CLASSROOM(CCourseRequest),
          CLASSROOM(CStudentOpenMic),
          CLASSROOM(CArrestStudent),
          CLASSROOM(SchoolWalkState),
          CLASSROOM(AiScorePush)}},
#undef CLASSROOM
        {nullptr,
         "VoiceUISet",
         {{"SetQuestionHead", &Kit<&VoiceUISet::SetQuestionHead>},
          {"SetNearQuastion", &Kit<&VoiceUISet::SetNearQuastion>},
          {"CloseAllQuestionHead", &Kit<&VoiceUISet::CloseAllQuestionHead>},
          {"CloseAllNearQuastion", &Kit<&VoiceUISet::CloseAllNearQuastion>}}},

        {&Node::StaticType(),
         "Node",
         {{"Name", &Kit<+[](N node) { return node->Name(); }>},
          {"Find", &Kit<+[](N node, const std::string& path) { return node->Find(path); }>},
          {"Get", &Kit<+[](N node, const std::string& name) {
               // A name that no type has gives an empty reference and not an error, the same as a
               // node without that behaviour.
               const Type* type = Type::Find(name);
               return type ? node->GetBehaviour(*type) : Ref<Behaviour>();
           }>},
          {"Listen", &Kit<+[](N node) { return node->GetOrAdd<EventTriggerListenerHotFix>(); }>}}},
        {&EventTriggerListenerHotFix::StaticType(),
         "EventTriggerListenerHotFix",
         {
#define POINTER_EVENT(Name_)                                                                       \
    {#Name_, &Kit<+[](const Ref<EventTriggerListenerHotFix>& self, const Callback<Any>& heard) {   \
         self->Name_ = [heard](const engine::PointerEvent& event) {                                \
             heard(Create<ScriptPointerEvent>(event));                                             \
         };                                                                                        \
     }>}
             POINTER_EVENT(onClick), POINTER_EVENT(onDown), POINTER_EVENT(onUp),
             POINTER_EVENT(onEnter), POINTER_EVENT(onExit), POINTER_EVENT(onBeginDrag),
             POINTER_EVENT(onDrag), POINTER_EVENT(onEndDrag), POINTER_EVENT(onDrop)}},
#undef POINTER_EVENT
        {&ScriptPointerEvent::StaticType(), "PointerEvent"},
        {&engine::Label::StaticType(),
         "Label",
         {{"Text", &Kit<+[](const Ref<engine::Label>& label) { return label->Text(); }>},
          {"SetText", &Kit<+[](const Ref<engine::Label>& label, const std::string& text) {
               label->SetText(text);
           }>}}},
        {&engine::Button::StaticType(),
         "Button",
         {{"clicked", &Kit<+[](const Ref<engine::Button>& button, const Callback<>& heard) {
               // Joins the listeners that the button already has. The pointer events above are
               // assigned instead, so a later function takes the place of an earlier one.
               button->clicked.Add(heard);
           }>}}},
        {&engine::Toggle::StaticType(), "Toggle"},
        {&engine::Picture::StaticType(), "Picture"},
        {&engine::Icon::StaticType(), "Icon"},
    };
    return list;
}

// Makes a global table named like the enum, from names to numbers. Scripts therefore write
// EnumUIView.Name and follow along when the numbers change in C++.
template <class E>
void OpenEnum(lua_State* state) {
    lua_newtable(state);
    for (const auto& [value, name] : NamesOf(E{}).Values()) {
        // Pushed with its length, which doesn't need a zero at the end of the name.
        lua_pushlstring(state, name.data(), name.size());
        lua_pushinteger(state, value);
        // Takes the name and the number off the stack, so the table is on top again for the next
        // pair.
        lua_rawset(state, -3);
    }
    lua_setglobal(state, std::string(NamesOf(E{}).Name()).c_str());
}

// For constants that are texts and not enums. Their names are spelled out by the caller, so a new
// layer reaches scripts only when it is added there.
void OpenNames(lua_State* state, const char* table,
               std::initializer_list<std::pair<const char*, const char*>> names) {
    lua_newtable(state);
    for (const auto& [name, value] : names) {
        lua_pushstring(state, value);
        lua_setfield(state, -2, name);
    }
    lua_setglobal(state, table);
}

// Matches the exact type and doesn't look at its bases. Entries without a type, such as Watcher,
// can't be found this way, since the address of `type` is not null.
const Listed* FindListed(const Type& type) {
    for (const Listed& listed : Kits())
        if (listed.type == &type)
            return &listed;
    return nullptr;
}

} // namespace

// Called once by Interpreter::Start, outside of a protected call, so Allocate doesn't apply the
// memory limit to the tables. An Error thrown here ends the start of the interpreter.
void OpenScriptKit(lua_State* state) {
    OpenScriptValues(state);
    for (const Listed& listed : Kits()) {
        lua_newtable(state);
        for (const luaL_Reg& function : listed.functions) {
            lua_pushcfunction(state, function.func);
            lua_setfield(state, -2, function.name);
        }
        if (listed.isBase) {
            lua_pushstring(state, listed.name);
            // What ScriptInstance::New reads to learn the base of a script class. Without it
            // CreateObject would see an empty base and refuse the class.
            lua_setfield(state, -2, "nativeClass");
        }
        // Takes the finished table off the stack. The global can be changed by scripts, and
        // PushKitFunction looks there.
        lua_setglobal(state, listed.name);
    }
    // The buses, views, controllers, models and proxies take their ids from these tables.
    OpenEnum<GameCustomEvent>(state);
    OpenEnum<EnumViewEvent>(state);
    OpenEnum<EnumUIView>(state);
    OpenEnum<EnumUIController>(state);
    OpenEnum<EnumGameModel>(state);
    OpenEnum<EnumgGameProxy>(state);
    OpenNames(state, "UILayer",
              {{"Default", UILayer::Default},
               {"Popup", UILayer::Popup},
               {"Guide", UILayer::Guide},
               {"System", UILayer::System}});
    OpenNames(state, "UISortLayerEnum", {{"SortLayer2", UISortLayerEnum::SortLayer2}});
    // Replaces the base library's print, which would write to the standard output. It takes one
    // text and not several values.
    lua_pushcfunction(state, &Kit<+[](const std::string& line) { Log::Info("scripts: " + line); }>);
    lua_setglobal(state, "print");
    // Comes after the loop, for it adds ViewCfgData to the BaseView table made there.
    if (auto ran = Interpreter::Of(state).Run(std::string(ViewSettings), "views"); !ran)
        throw Error(ran.error());
}

// True for a type that has its own entry. One that merely derives from a listed type gets false.
bool IsInScriptKit(const Type& type) { return FindListed(type) != nullptr; }

// On success exactly one value more is on the stack, the function. For a type that isn't listed
// the stack stays untouched.
bool PushKitFunction(lua_State* state, const Type& type, const std::string& name) {
    const Listed* listed = FindListed(type);
    if (!listed)
        return false;
    lua_getglobal(state, listed->name);
    lua_pushlstring(state, name.data(), name.size());
    // rawget ignores metatables, so what counts is what stands in this type's own table. It
    // replaces the name on the stack with what it finds.
    bool found = lua_istable(state, -2) && lua_rawget(state, -2) == LUA_TFUNCTION;
    if (found)
        lua_remove(state, -2);
    else
        lua_settop(state, 2);
    // After a miss the stack is back at two values, so the caller must come with exactly two.
    return found;
}
