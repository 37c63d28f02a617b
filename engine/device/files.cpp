#include "engine/device/files.h"
#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <fcntl.h>
#include <fnmatch.h>
#include <fstream>
#include <mutex>
#include <set>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine::files {
static std::error_code ignored;

const Path& dataFolder() {
    static const Path folder = [] {
        Path chosen;
        if (auto given = std::getenv("CLIENT_DATA"))
            chosen = given;
        else if (auto data = std::getenv("XDG_DATA_HOME"))
            chosen = Path(data) / "client";
        else
            chosen = Path(std::getenv("HOME") ? std::getenv("HOME") : ".") / ".local/share/client";
        std::filesystem::create_directories(chosen, ignored);
        return chosen;
    }();
    return folder;
}
Path inside(const Path& folder, std::string_view name) {
    Path relative(name);
    if (name.empty() || relative.is_absolute() || name.find('\0') != name.npos) return {};
    if (std::ranges::find(relative, "..") != relative.end()) return {};
    return folder / relative;
}

std::optional<std::string> read(const Path& file) {
    std::error_code failure;
    auto size = std::filesystem::file_size(file, failure); // fails for folders too
    std::ifstream in(file, std::ios::binary);
    if (failure || !in) return std::nullopt;
    std::string bytes(size, '\0');
    in.read(bytes.data(), std::streamsize(size));
    if (in.bad()) return std::nullopt;
    bytes.resize(size_t(in.gcount()));
    return bytes;
}
Reader::Reader(const Path& file) : descriptor_(open(file.c_str(), O_RDONLY | O_CLOEXEC)) {
    struct stat is{};
    if (isOpen() && fstat(descriptor_, &is) == 0 && S_ISREG(is.st_mode)) // a folder opens, too, and has no end
        size_ = uint64_t(is.st_size);
    else if (isOpen())
        close(std::exchange(descriptor_, -1));
}
Reader::~Reader() {
    if (isOpen()) close(descriptor_);
}
std::string Reader::read(uint64_t at, size_t length) const {
    std::string bytes(at < size_ ? size_t(std::min<uint64_t>(length, size_ - at)) : 0, '\0');
    size_t filled = 0;
    while (filled < bytes.size()) {
        auto count = pread(descriptor_, bytes.data() + filled, bytes.size() - filled, off_t(at + filled));
        if (count < 0 && errno == EINTR) continue;
        if (count <= 0) break;
        filled += size_t(count);
    }
    bytes.resize(filled);
    return bytes;
}
bool write(const Path& file, std::string_view bytes) {
    Writer writer(file);
    return writer.write(bytes) && writer.commit();
}
bool remove(const Path& fileOrFolder) {
    std::error_code failure;
    std::filesystem::remove_all(fileOrFolder, failure);
    return !failure;
}
bool rename(const Path& from, const Path& to) {
    std::error_code failure;
    std::filesystem::create_directories(to.parent_path(), ignored);
    if (std::filesystem::is_directory(to, ignored) && std::filesystem::is_regular_file(from, ignored)) {
        std::filesystem::remove_all(to.string() + ".aside", ignored);
        std::filesystem::rename(to, to.string() + ".aside", ignored);
    }
    std::filesystem::rename(from, to, failure);
    return !failure;
}
std::vector<Path> list(const Path& folder, std::string_view pattern) {
    std::vector<Path> found;
    std::string form(pattern);
    for (std::filesystem::directory_iterator entry(folder, ignored), end; entry != end; entry.increment(ignored)) {
        if (!fnmatch(form.c_str(), entry->path().filename().c_str(), 0)) found.push_back(entry->path());
    }
    std::ranges::sort(found);
    return found;
}
int64_t freeSpace(const Path& folder) {
    std::error_code failure;
    auto space = std::filesystem::space(folder, failure);
    return failure ? 0 : int64_t(space.available);
}
int64_t modifiedAt(const Path& file) {
    std::error_code failure;
    auto time = std::filesystem::last_write_time(file, failure);
    if (failure) return 0;
    auto moment = std::chrono::file_clock::to_sys(time).time_since_epoch();
    return std::chrono::duration_cast<std::chrono::seconds>(moment).count();
}

Lock::Lock(const Path& name) {
    std::filesystem::create_directories(name.parent_path(), ignored);
    descriptor_ = open(name.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    while (descriptor_ >= 0 && flock(descriptor_, LOCK_EX) != 0 && errno == EINTR) {
    }
}
Lock::~Lock() {
    if (descriptor_ >= 0) close(descriptor_);
}

// ---- writing in pieces: into a file beside the old one, which then takes its name. Whoever writes holds its lock.
static void clearLeftOvers(const Path& folder) {
    static std::mutex mutex;
    static std::set<Path> cleared;
    std::scoped_lock lock(mutex);
    if (!cleared.insert(folder).second) return;
    for (auto& file : list(folder, "*.new[0-9]*-*[0-9]")) {
        int left = open(file.c_str(), O_RDONLY | O_CLOEXEC);
        if (left < 0) continue;
        if (flock(left, LOCK_EX | LOCK_NB) == 0) std::filesystem::remove(file, ignored);
        close(left);
    }
}
Writer::Writer(Path file) : file_(std::move(file)) {
    static std::atomic<uint32_t> count = 0;
    std::filesystem::create_directories(file_.parent_path(), ignored);
    clearLeftOvers(file_.parent_path());
    fresh_ = file_;
    fresh_ += ".new" + std::to_string(getpid()) + "-" + std::to_string(++count);
    descriptor_ = open(fresh_.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    isSound_ = descriptor_ >= 0 && flock(descriptor_, LOCK_EX | LOCK_NB) == 0;
}
Writer::~Writer() {
    if (descriptor_ < 0) return;
    close(descriptor_);
    std::filesystem::remove(fresh_, ignored);
}
bool Writer::write(std::string_view bytes) {
    while (isSound_ && !bytes.empty()) {
        auto written = ::write(descriptor_, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0)
            isSound_ = false;
        else
            bytes.remove_prefix(size_t(written));
    }
    return isSound_;
}
bool Writer::commit() {
    if (!isSound_ || fsync(descriptor_) != 0 || !takeName()) return false;
    int folder = open(file_.parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0) return true;
    fsync(folder); // its name, too: a power cut would bring the older file back
    close(folder);
    return true;
}
bool Writer::commitSoon() { return isSound_ && takeName(); }
bool Writer::takeName() {
    close(std::exchange(descriptor_, -1));
    if (files::rename(fresh_, file_)) return true;
    std::filesystem::remove(fresh_, ignored);
    return false;
}
}
