/*
 * Runs web requests side by side on one curl multi handle, which is made for the first real
 * request and then kept. Get prepares a Request and adds its transfer; Step moves all transfers
 * on, takes the ended ones out of the list and calls their callbacks. While AnswerWith has set a
 * function, Get asks that at once and passes the result to Answers::Give, without touching curl.
 */
#include "engine/service/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/service/Answers.h"

namespace {
constexpr long LONGEST_WAIT = 15;  // seconds
constexpr size_t LONGEST_BODY = 1 << 20;

struct Request {
    CURL* transfer = curl_easy_init();
    LifelineHold asker;
    std::function<void(const Http::Answer&)> done;
    Http::Answer answer;

    ~Request() { curl_easy_cleanup(transfer); }
};
CURLM* transfers = nullptr;
std::vector<std::unique_ptr<Request>> requests;
std::function<Http::Answer(const std::string&)> standIn;
}  // namespace

// curl passes 1 as the second parameter, so count alone is the number of bytes. A body that would
// grow beyond 1 << 20 = 1048576 bytes ends the transfer, and what came before stays in the answer.
static size_t Append(char* bytes, size_t, size_t count, void* request) {
    std::string& body = static_cast<Request*>(request)->answer.body;
    if (body.size() + count > LONGEST_BODY) return 0;  // ends it as failed
    body.append(bytes, count);
    return count;
}

void Http::AnswerWith(std::function<Answer(const std::string& url)> stand) { standIn = std::move(stand); }

void Http::Get(const std::string& url, const Object& asker, std::function<void(const Answer&)> done) {
    if (standIn)
        return Answers::Give(asker, [answer = standIn(url), done = std::move(done)] { done(answer); });
    if (!transfers) {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        transfers = curl_multi_init();
    }
    auto request = std::make_unique<Request>();
    request->asker = LifelineHold(asker.GetLifeline());
    request->done = std::move(done);
    CURL* transfer = request->transfer;
    curl_easy_setopt(transfer, CURLOPT_URL, url.c_str());
    curl_easy_setopt(transfer, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(transfer, CURLOPT_TIMEOUT, LONGEST_WAIT);
    curl_easy_setopt(transfer, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(transfer, CURLOPT_WRITEFUNCTION, &Append);
    // curl keeps this raw pointer. It stays valid when the vector grows, because only the
    // unique_ptr moves and not the Request.
    curl_easy_setopt(transfer, CURLOPT_WRITEDATA, request.get());
    curl_easy_setopt(transfer, CURLOPT_PRIVATE, request.get());
    curl_multi_add_handle(transfers, transfer);
    requests.push_back(std::move(request));
}

void Http::Step() {
    if (requests.empty()) return;
    int running, left;
    curl_multi_perform(transfers, &running);
    while (CURLMsg* message = curl_multi_info_read(transfers, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        CURL* transfer = message->easy_handle;
        CURLcode result = message->data.result;
        Request* ended = nullptr;
        curl_easy_getinfo(transfer, CURLINFO_PRIVATE, &ended);
        // The message is no longer valid after this call, so its handle and result were copied
        // above. The transfer must also leave the multi handle before the Request cleans it up.
        curl_multi_remove_handle(transfers, transfer);
        auto place =
            std::find_if(requests.begin(), requests.end(), [&](auto& r) { return r.get() == ended; });
        // Taken out of the list before done runs, since the callback may call Get and so change
        // the list.
        std::unique_ptr<Request> request = std::move(*place);
        requests.erase(place);

        long status = 0;
        curl_easy_getinfo(transfer, CURLINFO_RESPONSE_CODE, &status);
        request->answer.arrived = result == CURLE_OK;
        request->answer.status = int(status);
        if (result != CURLE_OK) request->answer.error = curl_easy_strerror(result);
        // A request whose asker is gone still runs to its end; just its answer is dropped.
        if (request->asker.Get()) request->done(request->answer);
    }
}
