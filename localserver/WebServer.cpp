/*
 * Answers web requests: POST for operations, GET for content files and web games. A POST is read
 * into a `Question`, may meet some `Trouble`, goes to `Answers::To` with the lock held, and comes
 * back as JSON. `Trouble` can delay, refuse, cut short, slow down or damage what is sent, so that
 * clients can be tried against it. The waits for its delays are made without the lock, so one slow
 * request doesn't hold up the others. The constructor sets up the handlers, binds the port and
 * only then starts the thread that listens.
 */
#include "localserver/WebServer.h"

#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "localserver/Accounts.h"
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"
#include "localserver/Manners.h"
#include "localserver/Trouble.h"
#include "localserver/Updates.h"
#include "localserver/World.h"

#include <httplib.h>

// The library's own reading of forms ends at 8 KB.
static void ReadForm(const std::string& body, Question& question) {
    // Split first and decoded afterwards, so that an encoded "&" or "=" stays in its value:
    // "name=a%26b" gives "a&b". Only the first "=" divides, a field without one is skipped, and of
    // two with the same name the last one counts.
    for (const std::string& field : engine::Split(body, "&"))
        if (auto equals = field.find('='); equals != field.npos)
            question.form[engine::UrlDecode(field.substr(0, equals))] =
                engine::UrlDecode(field.substr(equals + 1));
}

static void ReadParts(const httplib::ContentReader& read, Question& question) {
    std::vector<httplib::MultipartFormData> parts;
    // The reader calls the first function at the head of each part and the second, perhaps several
    // times, with its bytes; these belong to the part added last.
    read(
        [&](const httplib::MultipartFormData& part) {
            parts.push_back(part);
            return true;
        },
        [&](const char* data, std::size_t size) {
            parts.back().content.append(data, size);
            return true;
        });
    for (auto& part : parts)
        if (part.filename.empty())
            question.form[part.name] = part.content;
        else
            question.files[part.name] = {part.filename, part.content_type, part.content};
}

// "user/login" of "/api/user/login", "content/icon/heads/03.png". Some operations end with a "/"; without it, or with one
// at others, there is no answer.
static std::string PathOf(const httplib::Request& request) {
    const std::string& path = request.path;
    // The `min` is for an empty path, where `substr(1)` would throw.
    return path.substr(path.starts_with("/api/") ? 5 : std::min<std::size_t>(1, path.size()));
}

static std::string WithoutSlash(std::string path) {
    if (path.ends_with('/'))
        path.pop_back();
    return path;
}

static Question Read(const httplib::Request& request, const httplib::ContentReader& read) {
    Question question;
    question.path = PathOf(request);
    if (request.is_multipart_form_data()) {
        ReadParts(read, question);
    } else {
        std::string body;
        read([&](const char* data, std::size_t size) {
            body.append(data, size);
            return true;
        });
        ReadForm(body, question);
    }
    return question;
}

static Json Answer(Question question) {
    question.account = Accounts::ByToken(question["token"]);
    try {
        // An operation that throws doesn't get to `SaveSoon`, so it asks for no save by itself.
        Json reply = Answers::To(question);
        World::SaveSoon();
        // Walks compare what the client shows with all that there is.
        return question["whole"].empty() ? Manners::Said(question.path, reply) : reply;
    } catch (const engine::EmptyReference&) { // the answer needs an account
        return Refuse("999999", "Please sign in again");
    } catch (const std::exception& error) {
        Log::Error(question.path + ": " + error.what());
        return Refuse("500", error.what());
    }
}

// An answer that ends after its first bytes.
static void BreakOff(httplib::Response& response) {
    // Promises 1000 bytes, sends one and gives up. The client sees a connection that ends too
    // early, not a short but complete answer.
    response.set_content_provider(1000, "application/octet-stream",
                                  [](std::size_t, std::size_t, httplib::DataSink& sink) {
                                      sink.write("{", 1);
                                      return false;
                                  });
}

static void Wait(double seconds) {
    std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

// Waits as long as it should. True when the answer breaks off.
static bool Breaks(const Trouble& trouble, httplib::Response& response) {
    Wait(trouble.delay);
    if (trouble.breaks)
        BreakOff(response);
    return trouble.breaks;
}

static void Send(std::string file, const Trouble& trouble, httplib::Response& response) {
    constexpr const char* type = "application/octet-stream";
    // Flips one bit in the middle, for 10 bytes in the one at index 5. The length stays the same,
    // so only a look at the content can tell.
    if (trouble.damages && !file.empty())
        file[file.size() / 2] ^= 1;
    if (trouble.rate <= 0)
        return response.set_content(file, type);
    // Taken before `file` is moved into the function below. That owns the bytes because it runs
    // after `Send` has returned.
    std::size_t size = file.size();
    response.set_content_provider(
        size, type,
        [file = std::move(file), rate = trouble.rate](std::size_t start, std::size_t left,
                                                      httplib::DataSink& sink) {
            constexpr int steps = 20; // a second
            // Twenty pieces a second: a rate of 200000 gives pieces of 10001 bytes, 50
            // milliseconds apart. The added byte keeps rates below 20 from sending nothing for
            // ever.
            std::this_thread::sleep_for(std::chrono::milliseconds(1000 / steps));
            return sink.write(file.data() + start, std::min(left, std::size_t(rate / steps + 1)));
        });
}

WebServer::WebServer(std::mutex& lock, int port) : server_(std::make_unique<httplib::Server>()) {
    Updates::Answer(*server_);
    server_->Post(".*", [&lock](const httplib::Request& request, httplib::Response& response,
                                const httplib::ContentReader& read) {
        // The body is read before the lock is taken, so a slow upload doesn't keep the others
        // waiting.
        Question question = Read(request, read);
        // Orders to make trouble are carried out before `Trouble::Meets` is asked, so they can't
        // be hit by the trouble they make. The 8 is the length of "trouble/".
        if (question.path.starts_with("trouble/"))
            return Trouble::Make(WithoutSlash(question.path.substr(8)), question.form);
        Trouble trouble = Trouble::Meets(WithoutSlash(question.path));
        // Of the trouble set for "any", only the loss of answers is taken over here.
        trouble.loses |= Trouble::Meets("any").loses;
        if (Breaks(trouble, response))
            return;
        std::unique_lock held(lock);
        Json reply = trouble.refuse.empty() ? Answer(std::move(question))
                                            : Refuse(trouble.refuse, trouble.message);
        // Given back before the wait, or a late answer would make all the others late as well.
        held.unlock();
        Wait(trouble.late);
        // The operation has been carried out by now and only its answer gets lost, unlike with
        // `Breaks` above, where it never starts.
        if (trouble.loses)
            return BreakOff(response);
        response.set_content(reply.Write(), "application/json");
    });
    server_->Get("/content/(.*)",
                 [&lock](const httplib::Request& request, httplib::Response& response) {
                     Trouble trouble = Trouble::Meets(PathOf(request));
                     if (Breaks(trouble, response))
                         return;
                     std::lock_guard held(lock);
                     if (!trouble.refuse.empty())
                         response.status = engine::ToInt(trouble.refuse, 404);
                     else if (auto file = ContentFiles::Read(request.matches[1]))
                         Send(*std::move(file), trouble, response);
                     else
                         response.status = 404;
                 });
    server_->Get(
        "/webgames/([a-z]+)", [](const httplib::Request& request, httplib::Response& response) {
            // Needs no lock, as it touches neither accounts nor world. The pattern lets only small
            // letters through, so no slash or dot gets into the file name.
            auto page = engine::Files::Read(Format("{0}/webgames/{1}.html", Answers::Folder(),
                                                   std::string(request.matches[1])));
            if (page)
                response.set_content(*page, "text/html");
            else
                response.status = 404;
        });
    // A connection that is kept open keeps its thread for seconds, and new ones would wait for that.
    constexpr int threads = 64;
    server_->new_task_queue = [] { return new httplib::ThreadPool(threads); };
    server_->set_socket_options(
        [](int socket) { // the library's own would share the port with another server
            constexpr int yes = 1;
            ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        });
    constexpr const char* loopback = "127.0.0.1";
    // A given port that is taken is no error: another free one is used instead, so callers must go
    // by `Answers::web` and not by the port they asked for.
    if (port == 0 || !server_->bind_to_port(loopback, port)) // somebody else may have it by now
        port = server_->bind_to_any_port(loopback);
    if (port < 0)
        throw Error("the web server finds no free port");
    // Set before the thread starts, so that no answer can be made without the address.
    Answers::web = Format("http://{0}:{1}", loopback, port);
    // `listen_after_bind` returns only when the server stops, hence a thread of its own.
    thread_ = std::thread([this] { server_->listen_after_bind(); });
}

WebServer::~WebServer() {
    // First stop, then join: the thread ends only when listening does, and destroying a thread
    // that isn't joined would end the program.
    server_->stop();
    thread_.join();
}
