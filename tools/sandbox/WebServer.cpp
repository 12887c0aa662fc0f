#include "sandbox/WebServer.h"

#include <httplib.h>

#include <condition_variable>
#include <future>
#include <map>
#include <mutex>
#include <optional>
#include <sstream>
#include <thread>

#include "Zevrin.CoreModule/ByteReader.h"
#include "Zevrin.CoreModule/Errors.h"
#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Logger.h"
#include "engine/system/Files.h"
#include "sandbox/Sandbox.h"

namespace sandbox {
namespace {

constexpr char kHost[] = "127.0.0.1";
constexpr char kContentType[] = "application/octet-stream";
constexpr int kBadRequest = 400;
constexpr int kNotFound = 404;
constexpr size_t kMaxRequestBytes = 1 << 20;
constexpr size_t kPieceBytes = 1 << 16;
constexpr size_t kThreadCount = 6;
constexpr int kPatienceSeconds = 60;  // like common web servers. A client may pause for long on a busy machine

std::optional<std::string> ReadFile(const std::string& root, const std::string& path) {
    if (path.find("..") != std::string::npos || !engine::Files::Exists(root + path)) return {};
    return engine::Files::ReadAllText(root + path);
}

/// Raises an AccountRequest for the body of a web request, and returns the reply. The body consists of a length byte,
/// the header "app-action-platform-version[-checksum]", and the fields of the action.
std::string AnswerAccountRequest(const std::string& body) {
    ByteReader reader(AsBytes(body));
    const ConstSegment headerBytes = reader.ReadBytes(reader.ReadByte());
    std::istringstream header(std::string(headerBytes.begin(), headerBytes.end()));
    std::string app, action, platform, version, checksum, reply;
    for (std::string* field : {&app, &action, &platform, &version}) std::getline(header, *field, '-');
    std::getline(header, checksum);
    if (action.size() == 1) Raise(AccountRequest{action[0], version, checksum, reader.GetReadableBuff(), reply});
    return reply;
}

}  // namespace

class WebServer::Impl {
public:
    struct Waiting {
        std::string body;
        std::promise<std::string> reply;
    };
    struct Injected {
        std::string pathEnd;
        WebFault fault;
    };

    explicit Impl(std::string content) {
        http.new_task_queue = [] { return new httplib::ThreadPool(kThreadCount); };
        http.set_payload_max_length(kMaxRequestBytes);
        http.set_tcp_nodelay(true);
        http.set_keep_alive_timeout(kPatienceSeconds);  // also limits the wait for the first byte
        http.set_read_timeout(kPatienceSeconds);
        http.set_write_timeout(kPatienceSeconds);
        http.set_keep_alive_max_count(1);          // idle connections would occupy threads and delay the shutdown
        http.set_socket_options([](socket_t) {});  // by default, other servers could use the same port
        http.Get(".*", [this, content](const httplib::Request& request, httplib::Response& response) {
            Respond(request.path, response, kNotFound, [&] { return FindFile(content, request.path); });
        });
        http.Put(kAccountPath, [this](const httplib::Request& request, httplib::Response& response) {
            Respond(request.path, response, kBadRequest, [&] { return AwaitReply(request.body); });
        });

        port = http.bind_to_any_port(kHost);
        if (port < 0) throw IOError("the web server found no free port");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running()) std::this_thread::yield();  // http.stop() has no effect before this
    }

    ~Impl() {
        {
            const std::lock_guard lock(mutex);
            stopping = true;
            for (Waiting& request : waiting) request.reply.set_value({});
        }
        changed.notify_all();
        http.stop();
        thread.join();
    }

    int port = 0;
    std::mutex mutex;  // guards all members below, except `http` and `thread`
    std::condition_variable changed;
    std::vector<Waiting> waiting;
    std::map<std::string, std::string> offered;
    std::vector<Injected> faults;
    std::vector<std::string> requests;
    bool stopping = false;

private:
    std::optional<std::string> FindFile(const std::string& content, const std::string& path) {
        const std::lock_guard lock(mutex);
        for (const auto& [pathEnd, file] : offered) {
            if (path.ends_with(pathEnd)) return file;
        }
        auto own = ReadFile(content + "/sandbox", path);
        return own ? own : ReadFile(content + "/server", path);
    }

    std::optional<std::string> AwaitReply(std::string body) {
        std::unique_lock lock(mutex);
        if (stopping) return {};
        std::future<std::string> future = waiting.emplace_back(Waiting{std::move(body), {}}).reply.get_future();
        lock.unlock();
        std::string reply = future.get();
        if (reply.empty()) return {};
        return reply;
    }

    std::optional<WebFault> Admit(const std::string& path) {
        const std::lock_guard lock(mutex);
        requests.push_back(path);
        for (auto it = faults.rbegin(); it != faults.rend(); ++it) {
            if (!path.ends_with(it->pathEnd) || it->fault.times == 0) continue;
            if (it->fault.times > 0) --it->fault.times;
            return it->fault;
        }
        return {};
    }

    void Respond(const std::string& path, httplib::Response& response, int statusWithoutAnswer,
                 const std::function<std::optional<std::string>()>& answer) {
        const std::optional<WebFault> fault = Admit(path);
        if (fault && fault->kind == WebFault::Status) {
            response.status = fault->status;
        } else if (fault && fault->kind == WebFault::Replace) {
            response.set_content(fault->body, kContentType);
        } else if (fault && fault->kind == WebFault::Endless) {
            response.set_chunked_content_provider(kContentType, [](size_t, httplib::DataSink& sink) {
                const std::string piece(kPieceBytes, ' ');
                return sink.write(piece.data(), piece.size());
            });
        } else if (const std::optional<std::string> body = answer(); !body) {
            response.status = statusWithoutAnswer;
        } else if (fault) {
            SendHalf(*body, fault->kind == WebFault::Stall, response);
        } else {
            response.set_content(*body, kContentType);
        }
    }

    void SendHalf(const std::string& body, bool stall, httplib::Response& response) {
        response.set_content_provider(body.size(), kContentType, [=, this](size_t, size_t, httplib::DataSink& sink) {
            const size_t half = body.size() / 2;
            if (!sink.write(body.data(), half) || !stall) return false;
            std::unique_lock lock(mutex);
            changed.wait(lock, [this] { return stopping || faults.empty(); });
            lock.unlock();
            return sink.write(body.data() + half, body.size() - half);
        });
    }

    httplib::Server http;
    std::thread thread;
};

WebServer::WebServer(Sandbox& sandbox, std::string content)
    : sandbox(sandbox), impl(std::make_unique<Impl>(std::move(content))) {}

WebServer::~WebServer() = default;

void WebServer::Update() {
    std::unique_lock lock(impl->mutex);
    std::vector<Impl::Waiting> arrived = std::exchange(impl->waiting, {});
    lock.unlock();
    for (Impl::Waiting& request : arrived) {
        std::string reply;
        try {
            reply = sandbox.Inside([&] { return AnswerAccountRequest(request.body); });
        } catch (const std::exception& error) {
            Logger::Warn("sandbox: bad account request: {0}", error.what());
        }
        request.reply.set_value(std::move(reply));
    }
}

std::string WebServer::Url() const {
    return Format("http://{0}:{1}", kHost, impl->port);
}

std::string WebServer::ClientConfig() const {
    return Format(R"({{"LoginAddr": "{0}{1}", "UpdateConfigURL": "{0}/", "UpdateABURL": "{0}/"}})", Url(),
                  kAccountPath);
}

void WebServer::Offer(std::string pathEnd, std::string content) {
    const std::lock_guard lock(impl->mutex);
    impl->offered[std::move(pathEnd)] = std::move(content);
}

void WebServer::Inject(std::string pathEnd, WebFault fault) {
    const std::lock_guard lock(impl->mutex);
    impl->faults.push_back({std::move(pathEnd), std::move(fault)});
}

void WebServer::Heal() {
    const std::lock_guard lock(impl->mutex);
    impl->faults.clear();
    impl->changed.notify_all();
}

std::vector<std::string> WebServer::TakeRequests() {
    const std::lock_guard lock(impl->mutex);
    return std::exchange(impl->requests, {});
}

}  // namespace sandbox
