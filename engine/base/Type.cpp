/*
 * Describes classes at run time and uses the descriptions to read, write and copy objects. A Type
 * takes its name from the signature of the StaticType function that builds it and links to its
 * base, so lookups walk up that chain. Register enters types into one table by name, for Find and
 * All. ToJson, FromJson and CloneRecord visit values through EachValue, while CallMethod, GetField
 * and SetField look up one member by name and resolve it against the class that declares it.
 */
#include "engine/base/Type.h"

#include "engine/base/Log.h"

#include <cstdlib>
#include <cxxabi.h>
#include <unordered_map>

namespace engine {

namespace {

// "const engine::Type &AnimatorEditor::MatGirdScrollView::StaticType()" holds the class's name.
std::string NameFromSignature(std::string_view function) {
    // Cuts between the last '&' and "::StaticType", so the signature above gives
    // "AnimatorEditor.MatGirdScrollView".
    std::size_t end = function.rfind("::StaticType");
    std::string_view name = function.substr(0, end);
    std::size_t start = name.rfind('&');
    name = name.substr(start == std::string_view::npos ? 0 : start + 1);
    return Replace(Replace(name, "(anonymous namespace)::", ""), "::", ".");
}

// The keys only view the names, so a registered Type must outlive its entry. The table is never
// freed, so lookups still work while static values are destroyed.
std::unordered_map<std::string_view, const Type*>& Registered() {
    static auto* types = new std::unordered_map<std::string_view, const Type*>;
    return *types;
}

} // namespace

Type::Type(const Parts& parts, std::initializer_list<std::initializer_list<Member>> members)
    : name_(NameFromSignature(parts.function)), base_(parts.base), make_(parts.make),
      address_(parts.address), notifications_(parts.notifications) {
    for (const auto& group : members)
        for (Member member : group) {
            // A field declared as speed_ is known to lookups and JSON as "speed".
            if (member.name.ends_with('_'))
                member.name.remove_suffix(1);
            members_.push_back(member);
        }
}

std::string_view Type::ShortName() const {
    std::string_view name = name_;
    // Without a dot rfind gives npos, and npos + 1 wraps to 0, so the whole name stays.
    return name.substr(name.rfind('.') + 1);
}

bool Type::Is(const Type& other) const {
    for (const Type* type = this; type; type = type->Base())
        if (type == &other)
            return true;
    return false;
}

// Starts at the class itself, so its member hides one of the same name and sort in a base.
// Computed values are never found, so GetField and SetField can't reach them. The result must
// point at the stored member and not a copy, because OwnerOf recognises it by address.
static const Member* FindMember(const Type* type, std::string_view name, bool method) {
    for (; type; type = type->Base())
        for (const Member& member : type->OwnMembers())
            if (member.name == name && (member.kind == Member::Kind::Method) == method &&
                member.kind != Member::Kind::Computed)
                return &member;
    return nullptr;
}

const Member* Type::FindField(std::string_view name) const { return FindMember(this, name, false); }
const Member* Type::FindMethod(std::string_view name) const { return FindMember(this, name, true); }

// Base values come first. The visitor also gets the declaring type, since a member's place counts
// from that class.
void Type::EachValue(const std::function<void(const Member&, const Type&)>& visit) const {
    if (const Type* base = Base())
        base->EachValue(visit);
    for (const Member& member : members_)
        if (member.kind != Member::Kind::Method)
            visit(member, *this);
}

Any Type::Make() const { return make_ ? make_() : Any(); }

const Type* Type::Find(std::string_view name) {
    auto found = Registered().find(name);
    return found == Registered().end() ? nullptr : found->second;
}

std::vector<const Type*> Type::All() {
    std::vector<const Type*> types;
    for (const auto& [name, type] : Registered())
        types.push_back(type);
    return types;
}

void Type::Register(std::initializer_list<const Type*> types) {
    for (const Type* type : types) {
        auto [place, isNew] = Registered().emplace(type->Name(), type);
        // emplace keeps an entry that is already there, so registering the same type again does
        // nothing.
        if (!isNew && place->second != type)
            throw Error("two classes are named " + std::string(type->Name()));
    }
}

const Type& Object::StaticType() {
    static const Type type({__PRETTY_FUNCTION__, nullptr, nullptr, &Access::Address<Object>, 0},
                           {});
    return type;
}

const Type& Record::StaticType() {
    static const Type type({__PRETTY_FUNCTION__, nullptr, nullptr, &Access::Address<Record>, 0},
                           {});
    return type;
}

std::string ReadableName(const std::type_info& type) {
    int status = 0;
    // The demangled name comes from malloc, hence std::free below. On failure it is null, and the
    // raw name is used.
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string text = name ? name : type.name();
    std::free(name);
    return text;
}

Json ToJson(const Record& record) {
    Json json = Json::Object();
    record.GetType().EachValue([&](const Member& member, const Type& owner) {
        const void* self = owner.Address(record);
        json.Set(member.name,
                 member.compute ? member.compute(self) : member.value->Write(member.In(self)));
    });
    return json;
}

// Gives false only for JSON that is no object. Absent names leave their values alone, and an
// unreadable value is logged without stopping the rest.
bool FromJson(Record& record, const Json& json) {
    if (!json.IsObject())
        return false;
    record.GetType().EachValue([&](const Member& member, const Type& owner) {
        if (member.kind != Member::Kind::Field || !json.Has(member.name))
            return;
        if (!member.value->Read(member.In(owner.Address(record)), json[member.name]))
            Log::Warning("a value of " + std::string(record.GetType().Name()) + "." +
                         std::string(member.name) + " could not be read");
    });
    return true;
}

// Copies field by field into a newly made record of the same class. Computed values are left out,
// as they aren't fields.
Shared<Record> CloneRecord(const Record& record) {
    auto copy = record.GetType().Make().As<Shared<Record>>();
    if (!copy)
        throw Error(std::string(record.GetType().Name()) + " can't be copied");
    record.GetType().EachValue([&](const Member& member, const Type& owner) {
        if (member.kind == Member::Kind::Field)
            member.value->Copy(member.In(owner.Address(*copy)), member.In(owner.Address(record)));
    });
    return copy;
}

// Finds the class in the chain that declares the member, since offsets count from there.
static const Type& OwnerOf(const Type& type, const Member& member) {
    for (const Type* owner = &type; owner; owner = owner->Base())
        for (const Member& own : owner->OwnMembers())
            if (&own == &member)
                return *owner;
    return type;
}

// An unknown name comes back as a Failure, not as an exception.
Result<Any> CallMethod(Described& object, std::string_view method, const Any& argument) {
    const Type& type = object.GetType();
    const Member* member = type.FindMethod(method);
    if (!member)
        return Failure(std::string(type.Name()) + " has no method " + std::string(method));
    return member->call(OwnerOf(type, *member).Address(object), argument);
}

std::pair<const ValueType*, void*> FindField(Described& object, std::string_view field) {
    const Member* member = object.GetType().FindField(field);
    if (!member)
        return {};
    return {member->value, member->In(OwnerOf(object.GetType(), *member).Address(object))};
}

Any GetField(const Described& object, std::string_view field) {
    auto [value, place] = FindField(const_cast<Described&>(object), field);
    return value ? value->Get(place) : Any();
}

bool SetField(Described& object, std::string_view field, const Any& to) {
    auto [value, place] = FindField(object, field);
    // FieldsChanged runs once the new value is in place, and not at all for an unknown field or a
    // refused value.
    if (!value || !value->Set(place, to))
        return false;
    object.FieldsChanged();
    return true;
}

} // namespace engine
