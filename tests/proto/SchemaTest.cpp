// Every message against protobuf itself, which reads the same schemas.
#include "engine/files/Files.h"
#include "proto/Descriptor.h"

#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/util/message_differencer.h>
#include <gtest/gtest.h>

#include <random>
#include <set>

namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Reflection;
using google::protobuf::util::JsonStringToMessage;
using google::protobuf::util::MessageDifferencer;
using Official = google::protobuf::Message;

// The schemas lie in the source tree, which is reached from the content folder, so the tests need
// both side by side.
std::string SchemaFolder() { return engine::Files::ContentFolder() + "/../src/proto"; }

// Loads the schemas with protobuf's own importer, so that its messages can be held against ours.
// The fixture collects the importer's errors itself.
class SchemaTest : public testing::Test, google::protobuf::compiler::MultiFileErrorCollector {
protected:
    // Schemas are known by their bare names: "room/a.proto" becomes "a.proto", which the importer
    // looks for in the three mapped folders. That is why the folders are mapped before anything is
    // imported.
    SchemaTest() : importer_(&tree_, this), factory_(importer_.pool()) {
        for (const char* folder : {"sync", "room", "games"})
            tree_.MapPath("", SchemaFolder() + "/" + folder);
        for (const std::string& path : engine::Files::Walk(SchemaFolder()))
            if (path.ends_with(".proto"))
                files_[path.substr(path.find('/') + 1)] = nullptr;
        // A schema that can't be imported leaves a null here.
        for (auto& [name, file] : files_)
            file = importer_.Import(name);
    }
    // Turns a mistake in a schema into a failure of the running test.
    void AddError(const std::string& file, int line, int, const std::string& message) override {
        ADD_FAILURE() << file << ":" << line << ": " << message;
    }

    // Gives null for a message that protobuf doesn't find in the schemas. What it gives must go
    // before the fixture does, as its type belongs to factory_.
    std::unique_ptr<Official> Make(const Protos::MessageDescriptor& ours) {
        auto* type = importer_.pool()->FindMessageTypeByName("protos." + std::string(ours.name));
        return type ? std::unique_ptr<Official>(factory_.GetPrototype(type)->New()) : nullptr;
    }

    std::map<std::string, const google::protobuf::FileDescriptor*> files_;

private:
    // The order counts: the importer uses the tree, and the factory uses the importer's pool. They
    // are built from top to bottom and taken down the other way round.
    google::protobuf::compiler::DiskSourceTree tree_;
    google::protobuf::compiler::Importer importer_;
    google::protobuf::DynamicMessageFactory factory_;
};

// Maps come first because protobuf also calls them repeated, with a hidden message of key and
// value for each entry. So a map gives "map<string, string>", and a list of texts gives "repeated
// string".
std::string TypeOf(const FieldDescriptor& field) {
    if (field.is_map())
        return "map<" + TypeOf(*field.message_type()->map_key()) + ", " +
               TypeOf(*field.message_type()->map_value()) + ">";
    std::string type = field.message_type() ? field.message_type()->name() : field.type_name();
    return (field.is_repeated() ? "repeated " : "") + type;
}

// Fills protobuf's messages by reflection. The seed is fixed, so a failure comes again with the
// same values.
class Filler {
public:
    // `most` is the largest number of entries that a list or map gets; with 1 it is exactly one.
    explicit Filler(int most) : most_(most) {}

    // Every field gets a value other than its default, but for absent messages here and there.
    void Fill(Official& message, int depth = 0) {
        auto* reflection = message.GetReflection();
        for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
            const FieldDescriptor* field = message.GetDescriptor()->field(i);
            if (!field->is_repeated())
                Set(message, *reflection, field, depth);
            else
                for (int count = 1 + Number() % most_; count > 0; --count)
                    Add(message, *reflection, field, depth);
        }
    }

private:
    // The lowest bit is set, so this is odd and can't be 0, which would be left out of the bytes
    // as a default.
    std::uint32_t Number() { return random_() | 1; }
    std::uint64_t LongNumber() { return std::uint64_t(Number()) << 32 | Number(); }
    // An odd number less 10000 stays odd, so this isn't 0 either: 1 gives -9999 / 8 = -1249.875.
    // Eighths are exact in a float and come through the text unchanged.
    float Fraction() { return float(int(Number() % 20000) - 10000) / 8; }
    // A character of several bytes, a quote and a line break, which the text form has to escape or
    // carry whole.
    std::string Text() { return "名" + std::to_string(Number()) + "\"\n"; }

    void Set(Official& m, const Reflection& r, const FieldDescriptor* f, int depth) {
        switch (f->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32: return r.SetInt32(&m, f, std::int32_t(Number()));
        case FieldDescriptor::CPPTYPE_INT64: return r.SetInt64(&m, f, std::int64_t(LongNumber()));
        case FieldDescriptor::CPPTYPE_UINT32: return r.SetUInt32(&m, f, Number());
        case FieldDescriptor::CPPTYPE_UINT64: return r.SetUInt64(&m, f, LongNumber());
        case FieldDescriptor::CPPTYPE_FLOAT: return r.SetFloat(&m, f, Fraction());
        case FieldDescriptor::CPPTYPE_BOOL: return r.SetBool(&m, f, true);
        case FieldDescriptor::CPPTYPE_STRING: return r.SetString(&m, f, Text());
        case FieldDescriptor::CPPTYPE_MESSAGE:
            // An odd number leaves 1 or 3 here, so about half of the messages further down stay
            // absent. This also ends the filling of a message that contains itself. Those at the
            // top are always there.
            if (Number() % 4 != 3 || depth == 0)
                Fill(*r.MutableMessage(&m, f), depth + 1);
            return;
        default: FAIL() << f->full_name();
        }
    }
    // Lists need fewer types than single fields do. A schema that brings another one fails here
    // until it gets a case.
    void Add(Official& m, const Reflection& r, const FieldDescriptor* f, int depth) {
        switch (f->cpp_type()) {
        case FieldDescriptor::CPPTYPE_UINT32: return r.AddUInt32(&m, f, Number());
        case FieldDescriptor::CPPTYPE_FLOAT: return r.AddFloat(&m, f, Fraction());
        case FieldDescriptor::CPPTYPE_STRING: return r.AddString(&m, f, Text());
        case FieldDescriptor::CPPTYPE_MESSAGE: return Fill(*r.AddMessage(&m, f), depth + 1);
        default: FAIL() << f->full_name();
        }
    }

    int most_;
    std::mt19937 random_{7};
};

// fields.txt is the record of what peers speak. A change there must be one that they know of.
TEST_F(SchemaTest, FieldsKeepTheirNamesNumbersAndTypes) {
    std::map<std::string, std::string> files;
    std::string recorded = engine::Files::Read(SchemaFolder() + "/fields.txt").value(), name;
    // A line that ends in .proto opens a section, and the lines after it belong to that schema.
    for (const std::string& line : engine::Split(recorded, "\n"))
        line.ends_with(".proto") ? void(name = line) : void(files[name] += line + "\n");
    // Takes the surplus line break off the last section, which would otherwise differ from what is
    // built below.
    files[name].pop_back();

    // With equal counts, and each schema compared by name below, a section for a schema that is
    // gone can't go unnoticed.
    ASSERT_EQ(files.size(), files_.size());
    for (auto& [name, file] : files_) {
        ASSERT_TRUE(file) << name;
        std::string fields;
        for (int i = 0; i < file->message_type_count(); ++i) {
            fields += "    " + file->message_type(i)->name() + ":";
            for (int j = 0; j < file->message_type(i)->field_count(); ++j) {
                const FieldDescriptor& field = *file->message_type(i)->field(j);
                // Gives lines such as "    M: 1 a string, 2 b repeated uint32", with fields in the
                // order of the schema. Moving a field therefore counts as a change too.
                fields += (j ? ", " : " ") + std::to_string(field.number()) + " " + field.name() +
                          " " + TypeOf(field);
            }
            fields += "\n";
        }
        EXPECT_EQ(fields, files[name]) << name;
    }
}

TEST_F(SchemaTest, EveryMessageReadsAndWritesAsProtobufDoes) {
    std::size_t declared = 0;
    for (auto& [name, file] : files_)
        declared += file->message_type_count();
    // Together with Make finding each of our types, this shows that no message of the schemas was
    // left out.
    EXPECT_EQ(declared, Protos::AllMessages().size());

    // With one entry in each map, the bytes have a single order.
    for (int most : {1, 3}) {
        Filler filler(most);
        for (const Protos::MessageDescriptor* type : Protos::AllMessages()) {
            SCOPED_TRACE(type->name);
            // One is filled, one reads the bytes that we write, and one reads our text.
            auto official = Make(*type), back = Make(*type), printed = Make(*type);
            ASSERT_TRUE(official);
            filler.Fill(*official);
            std::string bytes = official->SerializeAsString();

            auto ours = type->Make();
            ASSERT_TRUE(ours->MergeFrom(bytes));
            // With more entries protobuf may write a map in another order than ours, so then only
            // the content is compared, below.
            if (most == 1)
                EXPECT_EQ(ours->Serialize(), bytes);
            ASSERT_TRUE(back->ParseFromString(ours->Serialize()));
            EXPECT_TRUE(MessageDifferencer::Equals(*official, *back));

            auto status = JsonStringToMessage(ours->ToText(), printed.get());
            EXPECT_TRUE(status.ok()) << status.ToString() << ours->ToText();
            EXPECT_TRUE(MessageDifferencer::Equals(*official, *printed));

            auto merged = type->Make();
            merged->MergeFrom(*ours);
            EXPECT_TRUE(*merged == *ours);
            // Since each field at the top was given a value, only a message without fields has no
            // bytes, and only that one may equal a new one.
            EXPECT_EQ(*merged == *type->Make(), bytes.empty());
        }
    }
}

} // namespace
