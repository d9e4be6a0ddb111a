/*
 * Sends requests with curl on one background thread and posts their answers to the stage. A
 * request becomes a heap-allocated transfer that waits in a list under a mutex; the thread moves
 * it to a list of its own, sets up its handle and drives it along with the others. When curl
 * reports its end, status or error is filled in and the callback is posted. Cancelling stops no
 * transfer: it raises a round number, and answers of older rounds are dropped just before their
 * callback.
 */
#include "engine/http.h"

#include "engine/stage.h"

#include <curl/curl.h>

#include <atomic>
#include <list>
#include <memory>
#include <mutex>
#include <thread>

namespace engine {
namespace {

// 4,194,304 bytes. A body of just that length is still accepted; one byte more fails the request.
constexpr std::size_t LargestBody = 4 << 20;

struct FreeHeaders {
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
struct FreeHandle {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
};

struct Transfer {
    HttpRequest request;
    std::function<void(const HttpResponse&)> done;
    unsigned round = 0;
    HttpResponse response;
    // Members are destroyed in reverse order, so the handle goes before the header list and the
    // request body that it points to.
    std::unique_ptr<curl_slist, FreeHeaders> headers;
    std::unique_ptr<CURL, FreeHandle> handle;
};

std::size_t receive(char* data, std::size_t, std::size_t length, void* transfer) {
    std::string& body = static_cast<Transfer*>(transfer)->response.body;
    if (body.size() + length > LargestBody) return 0;  // ends the transfer with an error
    body.append(data, length);
    return length;
}

}  // namespace

struct Http::State {
    std::atomic<int> connectSeconds{30}, readSeconds{60};
    std::atomic<unsigned> round{0};  // answers of earlier rounds were cancelled
    std::atomic<bool> ending{false};
    std::mutex mutex;
    std::list<std::unique_ptr<Transfer>> fresh;  // sent but not yet taken over by the thread
    CURLM* multi = nullptr;
    std::thread thread;

    // Curl keeps pointers to the transfer, its headers and its body, so the transfer may not move
    // or die while the handle is in use. The timeouts are read here; later changes don't reach
    // this request.
    void prepare(Transfer& transfer) const {
        const HttpRequest& request = transfer.request;
        CURL* handle = curl_easy_init();
        transfer.handle.reset(handle);
        curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
        curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // a name server that is silent keeps nobody waiting
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, long(connectSeconds));
        // Less than one byte per second throughout `readSeconds` ends the transfer. A long
        // download that keeps flowing has no time limit.
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, 1L);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, long(readSeconds));
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
        curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
        for (const std::string& line : request.headers)
            transfer.headers.reset(curl_slist_append(transfer.headers.release(), line.c_str()));
        curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers.get());
        if (request.method == HttpRequest::Method::Get) {
            // Header lines can hold keys that are meant for this host only.
            curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, request.headers.empty() ? 1L : 0L);
            curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
            // What was asked for over https isn't taken from anywhere else.
            const bool isPlain = request.url.starts_with("http:");
            curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, isPlain ? "http,https" : "https");
        } else {
            // With the length given, a body may hold zero bytes. The fields make this a POST; a
            // deletion replaces only the verb, so its body is sent too.
            curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
            curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
            if (request.method == HttpRequest::Method::Delete)
                curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, "DELETE");
        }
    }

    // An error status such as 404 gives "status 404" and keeps the body. When the transfer itself
    // fails, the status stays 0 and curl's own text tells why.
    void complete(std::unique_ptr<Transfer> transfer, CURLcode code) {
        HttpResponse& response = transfer->response;
        response.tag = transfer->request.tag;
        if (code == CURLE_OK) {
            long status = 0;
            curl_easy_getinfo(transfer->handle.get(), CURLINFO_RESPONSE_CODE, &status);
            response.status = int(status);
            response.succeeded = status >= 200 && status < 300;
            if (!response.succeeded) response.error = "status " + std::to_string(status);
        } else {
            response.error = curl_easy_strerror(code);
        }
        stage().post([this, transfer = std::shared_ptr<Transfer>(std::move(transfer))] {
            // Compared only now, so that a cancellation between the answer's arrival and this call
            // still counts.
            if (transfer->done && transfer->round == round) transfer->done(transfer->response);
        });
    }

    void run() {
        std::list<std::unique_ptr<Transfer>> running;
        while (!ending) {
            {
                std::lock_guard lock(mutex);
                for (const auto& transfer : fresh) {
                    prepare(*transfer);
                    curl_multi_add_handle(multi, transfer->handle.get());
                }
                // Moves the list nodes, not the transfers, so curl's pointers stay good, and
                // leaves `fresh` empty.
                running.splice(running.end(), fresh);
            }
            int count = 0;
            curl_multi_perform(multi, &count);
            while (const CURLMsg* message = curl_multi_info_read(multi, &count)) {
                // Both are copied first, since removing the handle invalidates the message.
                CURL* handle = message->easy_handle;
                const CURLcode code = message->data.result;
                curl_multi_remove_handle(multi, handle);
                const auto found = std::find_if(running.begin(), running.end(),
                                                [&](const auto& transfer) { return transfer->handle.get() == handle; });
                std::unique_ptr<Transfer> transfer = std::move(*found);
                running.erase(found);
                complete(std::move(transfer), code);
            }
            // A wake-up that comes before the wait begins ends it at once, so a request sent
            // meanwhile isn't held up.
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
        // Handles have to leave `multi` before this list frees them. Their callbacks are never
        // called.
        for (const auto& transfer : running) curl_multi_remove_handle(multi, transfer->handle.get());
    }
};

Http::Http() : state_(new State) {
    stage();  // is needed to the end
    curl_global_init(CURL_GLOBAL_DEFAULT);
    state_->multi = curl_multi_init();
    state_->thread = std::thread([this] { state_->run(); });
}

// The wake-up cuts the wait short. Only after the join may `multi` and the state go, as the thread
// uses both.
Http::~Http() {
    state_->ending = true;
    curl_multi_wakeup(state_->multi);
    state_->thread.join();
    curl_multi_cleanup(state_->multi);
    delete state_;
}

void Http::setTimeouts(int connectSeconds, int readSeconds) {
    state_->connectSeconds = connectSeconds;
    state_->readSeconds = readSeconds;
}

void Http::send(HttpRequest request, std::function<void(const HttpResponse&)> done) {
    auto transfer = std::make_unique<Transfer>();
    transfer->request = std::move(request);
    transfer->done = std::move(done);
    transfer->round = state_->round;
    {
        std::lock_guard lock(state_->mutex);
        state_->fresh.push_back(std::move(transfer));
    }
    curl_multi_wakeup(state_->multi);
}

// A request sent in round 3 stays silent once this makes it 4; later ones carry 4 and call back.
void Http::cancelAll() {
    ++state_->round;
}

Http& http() {
    static Http instance;
    return instance;
}

}  // namespace engine
