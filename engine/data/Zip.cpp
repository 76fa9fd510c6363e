/*
 * Reads and writes zip archives through libzip. Both ways to open a reader end in Check, which
 * sets the password and lists the entries once; Read and ExtractTo use positions in that list as
 * libzip's indices. A writer only gathers entries and remembers its first failure, so its Add
 * methods return nothing. Finish reports that failure or writes the whole archive, and FinishBytes
 * then copies it out of memory. Each State owns its libzip handle and discards it if it is still
 * open at the end.
 */
#include "engine/data/Zip.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <sys/stat.h>
#include <zip.h>

#include <list>

namespace engine {

namespace {

std::unexpected<std::string> ZipFailure(zip_error_t* error) {
    return Failure(std::string("the zip archive cannot be used: ") + zip_error_strerror(error));
}

std::unexpected<std::string> ZipFailure(zip_t* archive) {
    return ZipFailure(zip_get_error(archive));
}

} // namespace

// libzip reads from `bytes` in place, so the State stays at one address on the heap while the
// reader itself may move. The destructor's body runs before the members go, so the archive is
// discarded while its bytes still exist.
struct ZipReader::State {
    std::string bytes;
    zip_t* archive = nullptr;
    std::vector<ZipEntry> entries;
    ~State() {
        if (archive)
            zip_discard(archive);
    }
};

ZipReader::ZipReader(std::unique_ptr<State> state) : state_(std::move(state)) {}
ZipReader::ZipReader(ZipReader&&) noexcept = default;
ZipReader& ZipReader::operator=(ZipReader&&) noexcept = default;
ZipReader::~ZipReader() = default;

Result<ZipReader> ZipReader::Open(std::string bytes, const std::string& password) {
    auto state = std::make_unique<State>();
    state->bytes = std::move(bytes);
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source =
        zip_source_buffer_create(state->bytes.data(), state->bytes.size(), 0, &error);
    // An opened archive takes over the source. When opening fails the source still belongs to this
    // method and must be freed here.
    if (source && !(state->archive = zip_open_from_source(source, ZIP_RDONLY, &error)))
        zip_source_free(source);
    // The message is copied before zip_error_fini releases the error. After a success it is made
    // too, but dropped.
    auto failure = ZipFailure(&error);
    zip_error_fini(&error);
    if (!state->archive)
        return failure;
    return Check(std::move(state), password);
}

Result<ZipReader> ZipReader::OpenFile(const std::string& path, const std::string& password) {
    auto state = std::make_unique<State>();
    int code = 0;
    state->archive = zip_open(path.c_str(), ZIP_RDONLY, &code);
    if (!state->archive) {
        zip_error_t error;
        // zip_open reports a bare code, which has to become an error object before it has a text.
        zip_error_init_with_code(&error, code);
        auto failure = ZipFailure(&error);
        zip_error_fini(&error);
        return failure;
    }
    return Check(std::move(state), password);
}

Result<ZipReader> ZipReader::Check(std::unique_ptr<State> state, const std::string& password) {
    zip_t* archive = state->archive;
    if (!password.empty() && zip_set_default_password(archive, password.c_str()) != 0)
        return ZipFailure(archive);
    auto count = static_cast<std::size_t>(zip_get_num_entries(archive, 0));
    for (std::size_t i = 0; i < count; ++i) {
        zip_stat_t about;
        if (zip_stat_index(archive, i, 0, &about) != 0)
            return ZipFailure(archive);
        zip_uint8_t system = 0;
        zip_uint32_t attributes = 0;
        zip_file_get_external_attributes(archive, i, 0, &system, &attributes);
        // Unix keeps the file mode in the upper 16 bits: 0xA1FF0000 >> 16 is 0xA1FF, octal 120777,
        // a link. Other systems use these bits differently, so the system is checked first.
        bool isLink = system == ZIP_OPSYS_UNIX && S_ISLNK(attributes >> 16);
        state->entries.push_back(
            {about.name, static_cast<long long>(about.size), about.mtime, about.crc, isLink});
    }
    return ZipReader(std::move(state));
}

const std::vector<ZipEntry>& ZipReader::Entries() const { return state_->entries; }

Result<std::string> ZipReader::Read(std::size_t entry) const {
    // An index outside the list throws std::out_of_range here instead of returning a failure.
    const ZipEntry& about = state_->entries.at(entry);
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
        zip_fopen_index(state_->archive, entry, 0), zip_fclose);
    if (!file)
        return ZipFailure(state_->archive);
    // A damaged archive may claim any size, so memory grows with what is read. Reading to the very end also checks the
    // sum.
    constexpr long long step = 1 << 18;
    std::string bytes;
    long long length = 0;
    while (length <= about.size) {
        // Leaves room for one byte more than the entry claims, to notice one that is longer. With
        // a claimed size of 10 the buffer has 11 bytes: a right entry gives 10 and then 0, a
        // longer one reaches 11, which ends the loop and fails the comparison below.
        bytes.resize(std::min(about.size + 1, length + step));
        auto got = zip_fread(file.get(), bytes.data() + length, bytes.size() - length);
        if (got < 0)
            return ZipFailure(zip_file_get_error(file.get()));
        if (got == 0)
            break;
        length += got;
    }
    if (length != about.size)
        return Failure("the zip entry " + about.name + " has another size than it says");
    bytes.resize(length);
    return bytes;
}

Result<void> ZipReader::ExtractTo(const std::string& folder) const {
    // A pass of its own over all names, so that a bad last entry is found before the first file is
    // written.
    for (const ZipEntry& entry : Entries()) {
        if (entry.isLink)
            return Failure("the zip archive holds a link: " + entry.name);
        if (auto path = Files::Below(folder, entry.name); !path)
            return std::unexpected(path.error());
    }
    auto made = Files::MakeFolder(folder);
    // The first failure ends the loop, and what was written until then stays in the folder.
    for (std::size_t i = 0; made && i < Entries().size(); ++i) {
        // Dereferenced without a test, as the loop above has refused the archive if any name
        // failed.
        std::string path = *Files::Below(folder, Entries()[i].name);
        if (Entries()[i].IsFolder()) {
            made = Files::MakeFolder(path);
        } else if (auto bytes = Read(i)) {
            made = Files::Write(path, *bytes);
        } else {
            return std::unexpected(bytes.error());
        }
    }
    return made;
}

struct ZipWriter::State {
    zip_t* archive = nullptr;
    // The State holds a reference of its own beside the archive's, and gives it back in the
    // destructor.
    zip_source_t* memory = nullptr; // where it goes, unless into a file
    std::string password;
    std::string failure;
    std::list<std::string> bytes; // read when the archive is written
    ~State() {
        if (archive)
            zip_discard(archive);
        if (memory)
            zip_source_free(memory);
    }
    // Keeps only the first failure, since later ones may merely follow from it. The text must be
    // taken at once, as the archive remembers just its latest error.
    void Check(bool succeeded) {
        if (!succeeded && failure.empty())
            failure = ZipFailure(archive).error();
    }
};

ZipWriter::ZipWriter(std::string path, std::string password) : state_(std::make_unique<State>()) {
    state_->password = std::move(password);
    int code = 0;
    // ZIP_TRUNCATE disregards what an existing file holds, but libzip touches the disk only in
    // zip_close.
    state_->archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &code);
    if (!state_->archive)
        state_->failure = "cannot write the zip archive " + path;
}

ZipWriter::ZipWriter() : state_(std::make_unique<State>()) {
    state_->memory = zip_source_buffer_create(nullptr, 0, 0, nullptr);
    // Without this second reference the buffer would be gone after zip_close, before FinishBytes
    // can read it.
    if (state_->memory)
        zip_source_keep(state_->memory); // the archive lets go of it when it closes
    state_->archive = zip_open_from_source(state_->memory, ZIP_TRUNCATE, nullptr);
    if (!state_->archive)
        state_->failure = "cannot write a zip archive in memory";
}

ZipWriter::ZipWriter(ZipWriter&&) noexcept = default;
ZipWriter::~ZipWriter() = default;

void ZipWriter::AddFolder(const std::string& name) {
    // Does nothing once the archive is finished or could not be opened; in the latter case Finish
    // tells why.
    if (state_->archive)
        state_->Check(zip_dir_add(state_->archive, name.c_str(), ZIP_FL_ENC_UTF_8) >= 0);
}

void ZipWriter::AddFile(const std::string& name, std::string bytes, Packing packing) {
    zip_t* archive = state_->archive;
    if (!archive)
        return;
    // A list never moves its elements as it grows, so the pointers given to libzip hold until
    // zip_close reads through them. Short strings in a vector would move.
    const std::string& kept = state_->bytes.emplace_back(std::move(bytes));
    zip_source_t* source = zip_source_buffer(archive, kept.data(), kept.size(), 0);
    auto index = source ? zip_file_add(archive, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    // zip_file_add takes over the source only when it succeeds.
    if (source && index < 0)
        zip_source_free(source);
    auto method = packing == Packing::Packed ? ZIP_CM_DEFLATE : ZIP_CM_STORE;
    // A DOS date has the day in the lowest five bits, the month above them and the years since
    // 1980 above those: 1 << 5 | 1 is 33, the first of January 1980.
    constexpr zip_uint16_t firstDay = 1 << 5 | 1; // of 1980, where such times begin
    // The chain stops at the first step that fails, so the archive's latest error is the one that
    // Check stores. Only archives in memory get the fixed date, which keeps their bytes the same
    // from one run to the next.
    state_->Check(
        index >= 0 && zip_set_file_compression(archive, index, method, 6) == 0 &&
        (!state_->memory || zip_file_set_dostime(archive, index, 0, firstDay, 0) == 0) &&
        (state_->password.empty() || zip_file_set_encryption(archive, index, ZIP_EM_TRAD_PKWARE,
                                                             state_->password.c_str()) == 0));
}

Result<void> ZipWriter::Finish() {
    // Asked before the handle, because a failed constructor leaves no archive either and should be
    // reported, not thrown as a second Finish.
    if (!state_->failure.empty())
        return Failure(state_->failure);
    if (!state_->archive)
        throw Error("the zip archive is finished already");
    // A failed zip_close leaves the archive open, so its error can still be read and the
    // destructor discards it.
    if (zip_close(state_->archive) != 0)
        return ZipFailure(state_->archive);
    // zip_close has freed the handle. Null keeps the destructor from discarding it again and marks
    // the writer as finished.
    state_->archive = nullptr;
    return {};
}

Result<std::string> ZipWriter::FinishBytes() {
    if (auto finished = Finish(); !finished)
        return Failure(finished.error());
    // Needs a writer made without a path, as only that one has a memory source. After zip_close
    // this source holds the written archive.
    zip_source_t* memory = state_->memory;
    zip_stat_t about;
    if (zip_source_open(memory) != 0 || zip_source_stat(memory, &about) != 0)
        return Failure("cannot read the zip archive in memory");
    std::string bytes(about.size, '\0');
    bool isWhole = zip_source_read(memory, bytes.data(), bytes.size()) == (long long)bytes.size();
    zip_source_close(memory);
    return isWhole ? Result<std::string>(std::move(bytes))
                   : Failure("cannot read the zip archive in memory");
}

} // namespace engine
