// protoc plug-in that turns schemas into the structs and tables of src/proto/Message.h: for
// room.proto proto/room.pb.h and proto/room.pb.cpp, and proto/messages.pb.cpp for all of them.
#include <google/protobuf/compiler/code_generator.h>
#include <google/protobuf/compiler/plugin.h>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/io/zero_copy_stream.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <memory>
#include <set>
#include <stdexcept>
#include <string>

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;
using Files = std::vector<const FileDescriptor*>;

namespace {

// Three pieces of text for generated code: name follows FieldKind:: in the table that Source
// writes, type and initial make the member that Header writes. Without an initial the member
// relies on the default constructor of its type; a number or bool would start undefined.
struct Kind {
    std::string name; // of the FieldKind
    std::string type; // of the member
    std::string initial = "";
};

// The keys are the type names as a schema spells them. What isn't here, such as double or an enum,
// ends in the error of KindOf.
const std::map<std::string, Kind> Singles = {
    {"int32", {"Int32", "std::int32_t", " = 0"}},
    {"int64", {"Int64", "std::int64_t", " = 0"}},
    {"uint32", {"UInt32", "std::uint32_t", " = 0"}},
    {"uint64", {"UInt64", "std::uint64_t", " = 0"}},
    {"bool", {"Bool", "bool", " = false"}},
    {"float", {"Float", "float", " = 0"}},
    {"string", {"String", "String"}},
    {"bytes", {"Bytes", "std::string"}},
};
// Repeated fields have fewer kinds than single ones: a repeated int32 is refused though a single
// one isn't. Lists of messages are made in KindOf, because their type contains the name of the
// message.
const std::map<std::string, Kind> Lists = {
    {"uint32", {"UInt32List", "std::vector<std::uint32_t>"}},
    {"float", {"FloatList", "std::vector<float>"}},
    {"string", {"StringList", "std::vector<std::string>"}},
};
// A key is the type of the map's key, a space and the type of its value, just as KindOf joins
// them.
const std::map<std::string, Kind> Maps = {
    {"string bytes", {"StringToBytes", "engine::Map<std::string, std::string>"}},
    {"string string", {"StringToString", "engine::Map<std::string, String>"}},
    {"string uint32", {"StringToUInt32", "engine::Map<std::string, std::uint32_t>"}},
    {"string bool", {"StringToBool", "engine::Map<std::string, bool>"}},
    {"uint32 uint32", {"UInt32ToUInt32", "engine::Map<std::uint32_t, std::uint32_t>"}},
};

Kind KindOf(const FieldDescriptor* field) {
    const std::map<std::string, Kind>* kinds = field->is_repeated() ? &Lists : &Singles;
    std::string type = field->type_name();
    // Has to be asked before "message": protobuf treats a map as a repeated field of entry
    // messages, so it would pass for a MessageList. A map<string, uint32> looks up "string uint32"
    // and gets StringToUInt32.
    if (field->is_map()) {
        kinds = &Maps;
        type = std::string(field->message_type()->map_key()->type_name()) + " " +
               field->message_type()->map_value()->type_name();
    } else if (type == "message") {
        // The qualified name still finds the type when a member is called the same, as a field
        // room of type Room would be.
        std::string name = "Protos::" + field->message_type()->name();
        return field->is_repeated() ? Kind{"MessageList", "std::vector<" + name + ">"}
                                    : Kind{"Message", "Nested<" + name + ">"};
    }
    auto found = kinds->find(type);
    // A field marked optional or within a oneof has presence, which these plain members can't
    // express, so it is refused like an unknown type. Single messages have presence, too, but have
    // returned above.
    if (found == kinds->end() || field->has_presence())
        throw std::runtime_error(field->full_name() + ": FieldKind has no such kind of field");
    return found->second;
}

// "mould_gerden" is MouldGerden.
std::string Property(const FieldDescriptor* field) {
    std::string name;
    bool upper = true;
    for (char c : field->name()) {
        // Underscores are dropped, and just the character right after one, or the first of all, is
        // raised: "foo_1bar" becomes Foo1bar. Subtracting 32 turns an ASCII small letter into its
        // capital.
        if (c != '_')
            name += upper && c >= 'a' && c <= 'z' ? char(c - 32) : c;
        upper = c == '_';
    }
    // Names the structs use for other things. A field "clone" becomes Clone_ so that it doesn't
    // clash with Clone.
    static const std::set<std::string> taken = {
        "Descriptor", "Parse",  "GetDescriptor", "Serialize",  "CalculateSize",
        "MergeFrom",  "ToText", "Clone",         "StaticType", "GetType"};
    // C++ allows no data member with the name of its class, so a field room in message Room
    // becomes Room_. Header and Source both ask here, which keeps the offsetof in the table in
    // step with the member.
    return taken.contains(name) || name == field->containing_type()->name() ? name + "_" : name;
}

// "room.proto" gives "room", and a folder before it stays. Without a dot rfind gives npos, and the
// whole name is kept.
std::string Stem(const FileDescriptor* file) {
    return file->name().substr(0, file->name().rfind('.'));
}

// Writes no include for imported schemas. Each message that a field refers to is declared ahead of
// the structs instead, so their order doesn't matter; Source includes the headers with the full
// types.
std::string Header(const FileDescriptor* file) {
    std::set<std::string> declared; // what the structs refer to
    std::string structs;
    for (int i = 0; i < file->message_type_count(); ++i) {
        const Descriptor* message = file->message_type(i);
        std::string numbers, members;
        for (int j = 0; j < message->field_count(); ++j) {
            const FieldDescriptor* field = message->field(j);
            Kind kind = KindOf(field);
            // The entry message that protobuf makes up for a map gets no struct, so there is
            // nothing to declare.
            if (field->message_type() && !field->is_map())
                declared.insert(field->message_type()->name());
            numbers += (j ? ", " : "") + Property(field) +
                       "FieldNumber = " + std::to_string(field->number());
            members += "    " + kind.type + " " + Property(field) + kind.initial + ";\n";
        }
        structs += "\nstruct " + message->name() + " final : Message {\n    PROTOS_MESSAGE(" +
                   message->name() + ")\n";
        // Gives a line such as "enum : int { RoomIdFieldNumber = 1, NameFieldNumber = 2 };", or
        // none for a message without fields.
        structs += (numbers.empty() ? "" : "    enum : int { " + numbers + " };\n") + members;
        structs += "};\n";
    }
    std::string text = "#pragma once\n\n#include \"proto/Message.h\"\n\nnamespace Protos {\n\n";
    for (const std::string& name : declared)
        text += "struct " + name + ";\n";
    return text + structs + "\n} // namespace Protos\n";
}

// Writes one PROTOS_DEFINE for each message, with a row per field. The headers of the imports come
// before it, since the rows name the Descriptor of other messages and need their full types.
std::string Source(const FileDescriptor* file) {
    std::string text = "#include \"proto/" + Stem(file) + ".pb.h\"\n\n";
    for (int i = 0; i < file->dependency_count(); ++i)
        text += "#include \"proto/" + Stem(file->dependency(i)) + ".pb.h\"\n";
    text += "#include \"proto/Definition.h\"\n\nnamespace Protos {\n\n";
    for (int i = 0; i < file->message_type_count(); ++i) {
        const Descriptor* message = file->message_type(i);
        std::vector<const FieldDescriptor*> fields;
        for (int j = 0; j < message->field_count(); ++j)
            fields.push_back(message->field(j));
        // The table goes by field number, while Header keeps the order of the schema. Both may
        // differ, because each row finds its member by offsetof and not by position.
        std::ranges::sort(fields, {}, &FieldDescriptor::number);
        text += "PROTOS_DEFINE(" + message->name();
        for (const FieldDescriptor* field : fields) {
            // A uint32 room_id = 1 in Room gives {"room_id", 1, FieldKind::UInt32, offsetof(Room,
            // RoomId)}. The first part keeps the name of the schema, not that of the member.
            text += ",\n    {\"" + field->name() + "\", " + std::to_string(field->number()) +
                    ", FieldKind::" + KindOf(field).name + ", offsetof(" + message->name() + ", " +
                    Property(field) + ")";
            // Rows of messages have the table of the inner type as a fifth part, and lists of them
            // ListOf as a sixth. Maps have neither.
            if (field->message_type() && !field->is_map()) {
                const std::string& type = field->message_type()->name();
                text += ", &" + type + "::Descriptor";
                if (field->is_repeated())
                    text += ", &ListOf<" + type + ">";
            }
            text += "}";
        }
        text += ")\n";
    }
    return text + "\n} // namespace Protos\n";
}

// Lists just the messages of the files passed in, so one run of protoc has to name all schemas
// that belong in the table. The generated array is static, which keeps the returned span valid.
std::string Table(const Files& files) {
    std::string includes, messages;
    for (const FileDescriptor* file : files) {
        includes += "#include \"proto/" + Stem(file) + ".pb.h\"\n";
        for (int i = 0; i < file->message_type_count(); ++i)
            messages += "        &" + file->message_type(i)->name() + "::Descriptor,\n";
    }
    return includes +
           "#include \"proto/Descriptor.h\"\n\nnamespace Protos {\n\n"
           "std::span<const MessageDescriptor* const> AllMessages() {\n"
           "    static constexpr const MessageDescriptor* messages[] = {\n" +
           messages + "    };\n    return messages;\n}\n\n} // namespace Protos\n";
}

class Generator : public google::protobuf::compiler::CodeGenerator {
public:
    // Replaces the default, which calls Generate file by file: messages.pb.cpp needs all files at
    // once and can be opened just once in a run. What KindOf or Write throws becomes the error
    // that protoc shows.
    bool GenerateAll(const Files& files, const std::string&,
                     google::protobuf::compiler::GeneratorContext* context,
                     std::string* error) const override {
        try {
            for (const FileDescriptor* file : files) {
                Write(context, Stem(file) + ".pb.h", Header(file));
                Write(context, Stem(file) + ".pb.cpp", Source(file));
            }
            Write(context, "messages.pb.cpp", Table(files));
            return true;
        } catch (const std::exception& problem) {
            *error = problem.what();
            return false;
        }
    }
    // The base class demands this one. It writes a messages.pb.cpp for its single file, too.
    bool Generate(const FileDescriptor* file, const std::string& options,
                  google::protobuf::compiler::GeneratorContext* context,
                  std::string* error) const override {
        return GenerateAll({file}, options, context, error);
    }

private:
    static void Write(google::protobuf::compiler::GeneratorContext* context,
                      const std::string& name, std::string text) {
        // Open hands the stream over to the caller, and destroying it finishes the file.
        std::unique_ptr<google::protobuf::io::ZeroCopyOutputStream> file(
            context->Open("proto/" + name));
        text = "// Made by tools/protogen.\n" + text;
        void* buffer;
        int size;
        // Next lends a buffer of a size the stream chooses, so long text takes several rounds.
        // With 100 bytes left and a buffer of 256, 100 are copied, BackUp returns 156, and size
        // becomes 100 so that done grows by what was really written.
        for (std::size_t done = 0; done < text.size(); done += size) {
            if (!file->Next(&buffer, &size))
                throw std::runtime_error("can't write " + name);
            std::size_t count = std::min<std::size_t>(size, text.size() - done);
            memcpy(buffer, text.data() + done, count);
            file->BackUp(size - int(count));
            size = int(count);
        }
    }
};

} // namespace

// PluginMain reads the request from standard input and answers on standard output, so nothing else
// may print there.
int main(int count, char** arguments) {
    Generator generator;
    return google::protobuf::compiler::PluginMain(count, arguments, &generator);
}
