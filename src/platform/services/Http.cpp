/*
 * Runs HTTP requests through libcurl on the thread that calls the client. Start wraps a request in
 * a transfer and hands its easy handle to the shared multi handle; bytes move only when Update or
 * WaitForResponses drives that handle. Received bytes go straight into the transfer's body, and
 * Update later turns libcurl's completion messages into a status or an error. Update also counts
 * down timeouts and lets go of transfers that are done or cancelled, while callers keep the result
 * through their shared pointer.
 */
#include "platform/services/Http.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include <curl/curl.h>

namespace platform {

// A failed transfer also reports 1. With 5 of 10 bytes received the result is 0.5; libcurl gives
// -1 for an unknown length, which the test for `> 0` covers.
float HttpTransfer::Progress() const {
    if (IsDone()) return 1;
    return _length > 0 ? std::min(1.0f, static_cast<float>(static_cast<double>(_body.size()) / _length)) : 0;
}

// An error status keeps the body and is no network error: 404 sets only the status and the
// message.
void HttpTransfer::Finish(int status) {
    _done = true;
    _status = status;
    if (status >= 400) _error = "the server answered with status " + std::to_string(status);
}

// The partial body is dropped so that nobody takes it for a full response. The status stays 0,
// since Finish has not run.
void HttpTransfer::Fail(std::string error) {
    _done = _networkError = true;
    _error = std::move(error);
    _body.clear();
}

bool IsHttpUrl(std::string_view address) {
    const auto begins = [&](std::string_view scheme) {
        return address.size() > scheme.size() &&
               std::ranges::equal(address.substr(0, scheme.size()), scheme,
                                  [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; });
    };
    // The bytes are taken as unsigned so that UTF-8 letters, 0x80 and above, pass; as negative
    // chars they would fail the comparison with a space.
    return (begins("http://") || begins("https://")) &&
           std::ranges::all_of(address, [](unsigned char byte) { return byte > ' ' && byte != 0x7F; });
}

namespace {

constexpr size_t MaxBodySize = 256 << 20;  // an endless response must not exhaust memory

// Writes each byte that `stays` refuses as a percent sign and two hex digits: a space, 0x20,
// becomes "%20", and the two UTF-8 bytes of "ж" become "%D0%B6".
std::string Escaped(std::string_view text, auto stays) {
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string escaped;
    escaped.reserve(text.size() + text.size() / 8);
    for (const char letter : text) {
        // A negative char would index outside `digits`.
        const auto byte = static_cast<unsigned char>(letter);
        if (stays(byte)) {
            escaped += letter;
        } else {
            escaped += {'%', digits[byte >> 4], digits[byte & 15]};
        }
    }
    return escaped;
}

// `&`, `=` and `%` are escaped too, so a field's text cannot be mistaken for the form's own
// separators.
std::string EscapedField(std::string_view text) {
    return Escaped(text, [](unsigned char byte) {
        return (byte >= '0' && byte <= '9') || (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z') ||
               byte == '-' || byte == '_' || byte == '.' || byte == '~';
    });
}

std::string EncodedForm(const HttpRequest& request) {
    std::string form;
    for (const auto& [name, value] : request.form) {
        // Even a field with empty name and value adds "=", so an empty `form` means that no field
        // came before.
        if (!form.empty()) form += '&';
        form += EscapedField(name) + '=' + EscapedField(value);
    }
    return form;
}

// False for an address that libcurl cannot parse. The digit check keeps out names such as
// "127.example.org", which may lie on another machine.
bool IsLoopback(const std::string& address) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), &curl_url_cleanup);
    char* part = nullptr;
    if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK ||
        curl_url_get(url.get(), CURLUPART_HOST, &part, 0) != CURLUE_OK)
        return false;
    const std::string host = part;
    curl_free(part);
    return host == "localhost" || host == "[::1]" ||
           (host.starts_with("127.") && host.find_first_not_of("0123456789.") == std::string::npos);
}

// libcurl holds pointers to this object, its form and its error buffer, so it must stay at one
// address while the handle lives.
class CurlTransfer : public HttpTransfer {
 public:
    explicit CurlTransfer(const HttpRequest& request)
        : _curl(curl_easy_init()), _form(EncodedForm(request)), _timeLeft(request.timeout) {
        if (!_curl) throw std::runtime_error("libcurl failed to initialise");
        // Our URLs contain spaces, which libcurl rejects.
        const std::string address =
            Escaped(request.address, [](unsigned char byte) { return byte > ' ' && byte < 0x7F; });
        // libcurl copies this string, so a local will do. A percent sign was left alone above, so
        // an escaped URL is not escaped twice.
        Set(CURLOPT_URL, address.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // A redirect is held to the same schemes as the first address.
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_NOSIGNAL, 1L);
        if (IsLoopback(address)) Set(CURLOPT_PROXY, "");  // whatever http_proxy says
        Set(CURLOPT_ERRORBUFFER, _reason);
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_WRITEFUNCTION, &Receive);
        if (request.isPost) {
            Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(_form.size()));
            // libcurl does not copy the form, which is why it is a member.
            Set(CURLOPT_POSTFIELDS, _form.c_str());
            // Otherwise a large POST waits a second for "100 Continue".
            _headers = curl_slist_append(nullptr, "Expect:");
            Set(CURLOPT_HTTPHEADER, _headers);
        }
    }
    ~CurlTransfer() override {
        // The handle goes first, as it still refers to the header list. After Drop it is already
        // null, and cleaning up null does nothing.
        Release();
        curl_slist_free_all(_headers);
    }

    // Real time, used by WaitForResponses; the timeout counts frame time instead.
    const std::chrono::steady_clock::time_point Started = std::chrono::steady_clock::now();

    CURL* Curl() const { return _curl; }
    void Release() { curl_easy_cleanup(std::exchange(_curl, nullptr)); }

    // Call once a frame. If the byte total equals that of the last frame, the frame's seconds are
    // added to the idle time; otherwise it restarts at 0.
    void Advance(double seconds) {
        _timeLeft -= seconds;
        curl_off_t sent = 0;
        curl_easy_getinfo(_curl, CURLINFO_SIZE_UPLOAD_T, &sent);
        const auto transferred = static_cast<size_t>(sent) + _body.size();
        _idleSeconds = std::exchange(_transferred, transferred) != transferred ? 0 : _idleSeconds + seconds;
    }
    bool IsTimedOut() const { return _timeLeft <= 0; }

    void End(CURLcode result) {
        if (result != CURLE_OK) return Fail(*_reason ? _reason : curl_easy_strerror(result));
        long status = 0;
        curl_easy_getinfo(_curl, CURLINFO_RESPONSE_CODE, &status);
        Finish(static_cast<int>(status));
    }
    void TimeOut() { Fail("timed out"); }

 private:
    // curl_easy_setopt is variadic and converts nothing, so callers must pass the exact type:
    // `1L`, not `1`.
    template <class Value>
    void Set(CURLoption option, Value value) {
        if (curl_easy_setopt(_curl, option, value) != CURLE_OK)
            throw std::runtime_error("libcurl rejected an option");
    }

    static size_t Receive(const char* bytes, size_t, size_t count, void* target) {
        auto& self = *static_cast<CurlTransfer*>(target);
        // Accepting fewer bytes than offered makes libcurl abort the transfer, which then ends as
        // a network error.
        if (self._body.size() + count > MaxBodySize) return 0;
        curl_off_t length = 0;
        curl_easy_getinfo(self._curl, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        self._length = static_cast<double>(length);
        self._body.append(bytes, count);
        return count;
    }

    CURL* _curl;
    curl_slist* _headers = nullptr;
    std::string _form;
    double _timeLeft;
    size_t _transferred = 0;  // bytes in both directions, at the last frame
    char _reason[CURL_ERROR_SIZE] = {};
};

class CurlHttp : public Http {
 public:
    CurlHttp() {
        // libcurl's global initialisation must precede every other call.
        static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
        _curl = started == CURLE_OK ? curl_multi_init() : nullptr;
        if (!_curl) throw std::runtime_error("libcurl failed to initialise");
    }
    ~CurlHttp() override {
        // Callers may still hold these transfers, so their handles are detached before the multi
        // handle goes.
        for (const auto& transfer : _running) Drop(*transfer);
        curl_multi_cleanup(_curl);
    }

    std::shared_ptr<HttpTransfer> Start(HttpRequest request) override {
        auto transfer = std::make_shared<CurlTransfer>(request);
        curl_multi_add_handle(_curl, transfer->Curl());
        _running.push_back(transfer);
        return transfer;
    }

    bool IsBusy() const override { return !_running.empty(); }

    // Returns once libcurl has no more unfinished transfers than there are transfers older than
    // `patience`: with 2 running and 1 of them old, it keeps waiting. Results are set by the next
    // Update.
    void WaitForResponses(double patience) override {
        for (;;) {
            int running = 0;
            curl_multi_perform(_curl, &running);
            const auto now = std::chrono::steady_clock::now();
            const auto isSilent = [&](const auto& it) {
                return now - it->Started > std::chrono::duration<double>(patience);
            };
            if (running <= std::ranges::count_if(_running, isSilent)) return;
            // Sleeps until there is network activity, for at most 20 ms, instead of spinning.
            curl_multi_poll(_curl, nullptr, 0, 20, nullptr);
        }
    }

    void Update(double elapsed) override {
        if (_running.empty()) return;
        int running = 0;
        curl_multi_perform(_curl, &running);
        int waiting = 0;
        while (const CURLMsg* message = curl_multi_info_read(_curl, &waiting)) {
            if (message->msg != CURLMSG_DONE) continue;
            CurlTransfer* transfer = nullptr;
            curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
            const CURLcode result = message->data.result;  // the message is freed with its handle
            if (!transfer->IsCancelled()) transfer->End(result);
        }
        // Completions were handled above, so a response that arrives in the frame of its timeout
        // still counts.
        std::erase_if(_running, [&](const std::shared_ptr<CurlTransfer>& transfer) {
            if (!transfer->IsDone() && !transfer->IsCancelled()) {
                transfer->Advance(elapsed);
                if (transfer->IsTimedOut()) transfer->TimeOut();
            }
            // Asked again because TimeOut may just have ended it.
            if (!transfer->IsDone() && !transfer->IsCancelled()) return false;
            Drop(*transfer);
            return true;
        });
    }

 private:
    void Drop(CurlTransfer& transfer) {
        // libcurl wants a handle removed from the multi handle before it is cleaned up.
        curl_multi_remove_handle(_curl, transfer.Curl());
        transfer.Release();
    }

    CURLM* _curl;
    std::vector<std::shared_ptr<CurlTransfer>> _running;
};

}  // namespace

std::unique_ptr<Http> MakeHttp() { return std::make_unique<CurlHttp>(); }

}  // namespace platform
