// The wire form of messages.
#include "proto/FieldAccess.h"

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/wire_format_lite.h>

#include <algorithm>
#include <bit>

namespace Protos {

namespace {

using google::protobuf::internal::WireFormatLite;
using google::protobuf::io::CodedInputStream;
using google::protobuf::io::CodedOutputStream;
using enum WireFormatLite::WireType;

// Takes in bool and float too, so code for numbers has to treat float apart where its wire form
// differs.
template <class T>
concept Number = std::is_arithmetic_v<T>;

// The low three bits hold the wire type and the rest the field number: field 2 with a length in
// front (type 2) gives 2 << 3 | 2 = 18.
constexpr std::uint32_t Tag(std::uint32_t number, WireFormatLite::WireType type) {
    return number << 3 | type;
}
template <class T>
constexpr bool IsNumberList = false;
template <Number T>
constexpr bool IsNumberList<std::vector<T>> = true;
// Of the numbers only float has a fixed size; signed ones and bools are plain varints.
template <Number T>
constexpr auto WireTypeOf = std::same_as<T, float> ? WIRETYPE_FIXED32 : WIRETYPE_VARINT;

// Everything is written twice: first to a counter that notes the length of each part, then to the
// bytes, where these lengths stand in front.
class Counter {
public:
    std::size_t size = 0;
    // One entry for each Delimited part, in the order in which the parts begin, so an outer one
    // stands before those inside it.
    std::vector<std::uint32_t> lengths;

    void Varint(std::uint64_t value) { size += CodedOutputStream::VarintSize64(value); }
    void Fixed(float) { size += sizeof(float); }
    void Raw(std::string_view bytes) { size += bytes.size(); }
    // The entry is reserved before write runs, because parts inside add theirs behind it. The
    // varint of the length is counted last, as it isn't part of that length: a part of 3 bytes
    // notes 3 and adds 4 to size.
    void Delimited(auto write) {
        std::size_t place = lengths.size(), start = size;
        lengths.push_back(0);
        write();
        lengths[place] = static_cast<std::uint32_t>(size - start);
        Varint(lengths[place]);
    }
};

// Writes without looking for an end, so the string must already have the counted size. It points
// into both the counter and the string, which have to stay unchanged in place while it is used.
class Bytes {
public:
    Bytes(const Counter& counted, std::string& to)
        : length_(counted.lengths.data()), at_(reinterpret_cast<std::uint8_t*>(to.data())) {}

    void Varint(std::uint64_t value) { at_ = CodedOutputStream::WriteVarint64ToArray(value, at_); }
    void Fixed(float value) { at_ = WireFormatLite::WriteFloatNoTagToArray(value, at_); }
    void Raw(std::string_view bytes) { at_ = std::ranges::copy(bytes, at_).out; }
    void Delimited(auto write) {
        // Takes the next noted length, which is the right one only if the parts begin in the same
        // order as they did for Counter.
        Varint(*length_++);
        write();
    }

private:
    const std::uint32_t* length_;
    std::uint8_t* at_;
};

// Serves both passes, so that Counter and Bytes get the same calls in the same order. Fields go
// out in the descriptor's order.
template <class Output>
class Writer {
public:
    explicit Writer(Output& output) : output_(output) {}

    void Write(const Message& message) {
        for (const FieldDescriptor& field : message.GetDescriptor().fields) {
            auto write = [&](const auto& value) { Field(field.number, value); };
            VisitField(field, write, message);
        }
    }

private:
    // A negative number is widened with its sign and takes ten bytes: -1 becomes 2^64 - 1.
    void Value(Number auto value) { output_.Varint(static_cast<std::uint64_t>(value)); }
    // Preferred to the template above for a float, which would otherwise lose its fraction.
    void Value(float value) { output_.Fixed(value); }
    // The length is known beforehand here, so this needs no Delimited and leaves no entry in the
    // lengths.
    void Value(std::string_view bytes) {
        output_.Varint(bytes.size());
        output_.Raw(bytes);
    }
    void Value(const Message& message) {
        output_.Delimited([&] { Write(message); });
    }

    template <Number T>
    void Field(std::uint32_t number, T value) {
        // A zero is left out, and the reader's default stands for it. Negative zero equals zero
        // and is left out as well, while a NaN is written.
        if (value == T())
            return;
        output_.Varint(Tag(number, WireTypeOf<T>));
        Value(value);
    }
    // Writes empty values, too. List elements need that: of two texts, "" and "a", both must
    // arrive.
    template <class T>
    void Part(std::uint32_t number, const T& value) {
        output_.Varint(Tag(number, WIRETYPE_LENGTH_DELIMITED));
        Value(value);
    }
    void Field(std::uint32_t number, const std::string& bytes) {
        if (!bytes.empty())
            Part(number, bytes);
    }
    // A nested message that is present but empty is written with length 0, so the peer can tell it
    // from an absent one.
    void Field(std::uint32_t number, const AnyNested& message) {
        if (message)
            Part(number, *message.GetMessage());
    }
    template <Number T>
    void Field(std::uint32_t number, const std::vector<T>& values) {
        if (values.empty())
            return;
        output_.Varint(Tag(number, WIRETYPE_LENGTH_DELIMITED));
        // One tag and one length serve all the numbers, zeros included. Field 4 with 1 and 300
        // becomes 34, then length 3, then 1, 172, 2.
        output_.Delimited([&] {
            for (T value : values)
                Value(value);
        });
    }
    void Field(std::uint32_t number, const std::vector<std::string>& texts) {
        for (const std::string& text : texts)
            Part(number, text);
    }
    void Field(std::uint32_t number, const MessageList& messages) {
        for (std::size_t i = 0; i < messages.size(); ++i)
            Part(number, messages[i]);
    }
    template <class K, class V>
    void Field(std::uint32_t number, const engine::Map<K, V>& map) {
        for (const auto& [key, value] : map) {
            output_.Varint(Tag(number, WIRETYPE_LENGTH_DELIMITED));
            // An entry is written like a small message with the key as field 1 and the value as
            // field 2, and zero or empty ones are left out. In field 3, "a" with the number 0
            // becomes 26, 3, 10, 1, 97.
            output_.Delimited([&] {
                Field(1, key);
                Field(2, value);
            });
        }
    }

    Output& output_;
};

// Texts from outside become good UTF-8: passed on damaged, one would cost a peer a whole message.
void Mend(std::string& text) {
    // Bytes from 128 up are negative as signed char. A text without them is plain ASCII and stays
    // as it is, with no copy made.
    if (std::ranges::all_of(text, [](char c) { return static_cast<signed char>(c) >= 0; }))
        return;
    std::string mended;
    for (std::size_t position = 0; position < text.size();)
        engine::AppendCharacter(mended, engine::NextCharacter(text, position));
    text = std::move(mended);
}

// Reads into a message that may hold values already: single values are replaced, lists grow and
// nested messages are merged. A false from any step ends the whole reading.
class Reader {
public:
    explicit Reader(std::string_view bytes)
        : input_(reinterpret_cast<const std::uint8_t*>(bytes.data()), int(bytes.size())) {
        // Length measures top-level parts against this limit. The casts to int need a size that
        // fits, which MergeFrom sees to.
        input_.PushLimit(int(bytes.size()));
    }

    bool Read(Message& message) {
        auto fields = message.GetDescriptor().fields;
        auto next = fields.begin(); // they mostly come by rising number
        // The tag is 0 both at the end and when it can't be read; the return below tells these
        // apart.
        while (std::uint32_t tag = input_.ReadTag()) {
            std::uint32_t number = tag >> 3;
            // The place isn't moved on after a field, so further elements of a list are found at
            // once. A lower number starts the search anew: with fields 1, 3 and 5, a 3 after the 5
            // goes back to 1 and on to 3.
            if (next == fields.end() || next->number > number)
                next = fields.begin();
            while (next != fields.end() && next->number < number)
                ++next;
            bool known = next != fields.end() && next->number == number;
            auto read = [&](auto&& value) { return Field(tag, *next, value); };
            if (!(known ? VisitField(*next, read, message) : Skip(tag)))
                return false;
        }
        return input_.ConsumedEntireMessage();
    }

private:
    // Bounds what a few bytes can make of themselves: an empty element of a list costs a peer two.
    static constexpr int MostParts = 1 << 18;

    // What is skipped isn't kept, so a message that is read and written again loses its unknown
    // fields.
    bool Skip(std::uint32_t tag) { return WireFormatLite::SkipField(&input_, tag); }

    // Compares the length with what is left before anything of that size is read. The count runs
    // over all nesting levels, since nested messages are read by this same Reader.
    bool Length(int& length) {
        return ++parts_ <= MostParts && input_.ReadVarintSizeAsInt(&length) &&
               length <= input_.BytesUntilLimit();
    }
    bool Inside(auto read) {
        int length;
        if (!Length(length))
            return false;
        // The budget goes below zero when messages are nested too deeply. A failure leaves the
        // limit in place, which does no harm as reading stops altogether.
        auto [limit, budget] = input_.IncrementRecursionDepthAndPushLimit(length);
        return budget >= 0 && read() && input_.DecrementRecursionDepthAndPopLimit(limit);
    }

    // A field that comes in another form than the schema's is skipped like an unknown one.
    template <class T>
    bool Field(std::uint32_t tag, const FieldDescriptor& field, T& value) {
        auto type = WireFormatLite::GetTagWireType(tag);
        if constexpr (Number<T>) {
            return type == WireTypeOf<T> ? Value(value) : Skip(tag);
        } else {
            if (type == WIRETYPE_LENGTH_DELIMITED)
                return Part(field, value);
            // Each number then comes with a tag of its own. Both forms append, so they may be
            // mixed in one message.
            if constexpr (IsNumberList<T>) // peers may leave it unpacked
                if (type == WireTypeOf<typename T::value_type>)
                    return Value(value.emplace_back());
            return Skip(tag);
        }
    }

    template <Number T>
    bool Value(T& value) {
        std::uint64_t number;
        if (!input_.ReadVarint64(&number))
            return false;
        // Keeps the low bits, which turns the ten bytes of a negative int32 back into the same
        // number. For a bool, whatever isn't zero is true.
        value = static_cast<T>(number);
        return true;
    }
    bool Value(float& value) {
        std::uint32_t bits;
        if (!input_.ReadLittleEndian32(&bits))
            return false;
        value = std::bit_cast<float>(bits);
        return true;
    }
    bool Value(std::string& bytes) {
        int length;
        return Length(length) && input_.ReadString(&bytes, length);
    }
    bool Value(String& text) {
        // The cast picks the overload for std::string; without it this one would call itself.
        bool read = Value(static_cast<std::string&>(text));
        Mend(text);
        return read;
    }

    bool Part(const FieldDescriptor&, std::string& bytes) { return Value(bytes); }
    bool Part(const FieldDescriptor&, String& text) { return Value(text); }
    bool Part(const FieldDescriptor& field, AnyNested& message) {
        // A nested message that is there already is kept and read into, so a field that comes
        // twice is merged.
        return Inside([&] { return Read(message.MakeMessage(*field.message)); });
    }
    bool Part(const FieldDescriptor&, const MessageList& messages) {
        return Inside([&] { return Read(messages.Add()); });
    }
    template <Number T>
    bool Part(const FieldDescriptor&, std::vector<T>& values) {
        int length;
        if (!Length(length))
            return false;
        // The limit marks the end of the list, and a number that would cross it fails to read.
        auto limit = input_.PushLimit(length);
        while (input_.BytesUntilLimit() > 0)
            if (!Value(values.emplace_back()))
                return false;
        input_.PopLimit(limit);
        return true;
    }
    // Reads through a String so that each element is mended, although the list holds std::string.
    bool Part(const FieldDescriptor&, std::vector<std::string>& texts) {
        String text;
        bool read = Value(text);
        texts.push_back(std::move(text));
        return read;
    }
    template <class K, class V>
    bool Part(const FieldDescriptor& field, engine::Map<K, V>& map) {
        // The key is a String for the same mending. Both start at their defaults, which stand for
        // a key or value that the peer left out.
        std::conditional_t<std::same_as<K, std::string>, String, K> key{};
        V value{};
        bool read = Inside([&] {
            while (std::uint32_t tag = input_.ReadTag())
                if (!(tag >> 3 == 1   ? Field(tag, field, key)
                      : tag >> 3 == 2 ? Field(tag, field, value)
                                      : Skip(tag)))
                    return false;
            return true;
        });
        // An entry goes into the map only when it was read whole. If a key comes twice, the last
        // value stays.
        if (read)
            map[key] = std::move(value);
        return read;
    }

    CodedInputStream input_;
    int parts_ = 0;
};

} // namespace

// The message must not change between the two passes, or the lengths and the size of the buffer
// would no longer fit it.
std::string Message::Serialize() const {
    Counter counter;
    Writer(counter).Write(*this);
    std::string bytes(counter.size, '\0');
    Bytes output(counter, bytes);
    Writer(output).Write(*this);
    return bytes;
}

// Runs the whole counting pass each time; nothing is remembered.
std::size_t Message::CalculateSize() const {
    Counter counter;
    Writer(counter).Write(*this);
    return counter.size;
}

// On failure the message keeps the fields that were read before the fault, so a caller that needs
// all or nothing has to read into a new one, as ParseMessage does.
engine::Result<void> Message::MergeFrom(std::string_view bytes) {
    // 67108864 bytes, well within the int that Reader casts the size to.
    constexpr std::size_t most = 64 << 20;
    if (bytes.size() > most || !Reader(bytes).Read(*this))
        return engine::Failure("these " + std::to_string(bytes.size()) + " bytes are no " +
                               std::string(GetDescriptor().name));
    return {};
}

} // namespace Protos
