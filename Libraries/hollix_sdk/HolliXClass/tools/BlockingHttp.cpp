#include "hollix_sdk/HolliXClass/tools/BlockingHttp.h"

#include <csignal>
#include <cstdint>
#include <string>

#include "net/Certificates.h"

namespace hollix {

namespace {

/// Writing to a connection that has ended must fail, and not end the program.
void blockBrokenPipe() {
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
}

}  // namespace

httplib::Result sendBlocking(const std::string& host, httplib::Request request, const Timeouts& timeouts,
                             closing::SocketWatch& socket, const Receiver& receive) {
    if (closing::hasBegun()) return {nullptr, httplib::Error::Unknown};
    blockBrokenPipe();
    httplib::Client client(host);
    if (!client.is_valid()) return {nullptr, httplib::Error::Unknown};
    client.set_socket_options([&](socket_t made) { socket.watch(made); });
    if (!net::rootCertificates.empty()) client.set_ca_cert_path(net::rootCertificates);
    client.set_url_encode(false);  // it would spoil signed addresses
    client.set_connection_timeout(timeouts.connect);
    client.set_read_timeout(timeouts.read);
    client.set_write_timeout(timeouts.write);
    request.content_receiver = [&](const char* bytes, size_t size, uint64_t, uint64_t) {
        return !closing::hasBegun() && receive({bytes, size});
    };
    return client.send(request);
}

}  // namespace hollix
