#pragma once

#include <csignal>

#include <sys/resource.h>

namespace test {

/// While it lives, no file can grow beyond a few hundred bytes. Unlike permissions, this also binds root.
class FullDisk {
 public:
    FullDisk() {
        getrlimit(RLIMIT_FSIZE, &_before);
        signal(SIGXFSZ, SIG_IGN);
        const rlimit limit{300, _before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

 private:
    rlimit _before;
};

}  // namespace test
