/*
 * Turns source folders into stored files, each named by a hash of its entry's name and bytes, and
 * into the lists that tell which file belongs to which entry. writeBundles lets Storage collect
 * rules and sources from all folders first; then write() makes the entries, drops what is no
 * longer needed and writes lists and memory. An entry's parts usually go through addObjects, which
 * turns files into named objects, then through zip and bundle, and for bundles through a cipher in
 * add. Results gather in made_, which must be complete before files are deleted or listed, since
 * both steps go by it.
 */
#include "content/samples/builder/bundles.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/movies.h"
#include "content/samples/builder/pictures.h"
#include "content/samples/builder/sounds.h"
#include "content/samples/builder/tables.h"
#include "engine/core/content.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"
#include <algorithm>
#include <atomic>
#include <future>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <sstream>
#include <thread>
#include <zip.h>

namespace samples {
namespace fs = std::filesystem;
using game::DidAviZerevEvoz;

namespace {
constexpr auto ScriptFolder = "ScriptActionEncrypt/";
constexpr auto BuilderVersion = "4"; // another one makes everything anew

struct Object {
    std::string name, content;
};
std::string zip(const std::vector<Object>& objects) {
    zip_error_t error;
    auto source = zip_source_buffer_create(nullptr, 0, 0, &error);
    auto archive = source ? zip_open_from_source(source, ZIP_TRUNCATE, &error) : nullptr;
    if (!archive) throw std::runtime_error("cannot make a bundle");
    // zip_close gives up the archive's hold on the source; this second hold keeps the buffer
    // alive, so that the result can be read below.
    zip_source_keep(source);
    for (auto& object : objects) {
        // The library borrows these bytes without copying them (the last argument is 0), so the
        // objects must stay untouched until zip_close has read them.
        auto content = zip_source_buffer(archive, object.content.data(), object.content.size(), 0);
        auto index = zip_file_add(archive, object.name.c_str(), content, ZIP_FL_ENC_UTF_8);
        if (index < 0) throw std::runtime_error("two objects are called " + object.name);
        // A stored file is named by a hash of its bytes, so a real time here would rename bundles
        // in which nothing changed.
        zip_file_set_mtime(archive, zip_uint64_t(index), 315532800, 0); // the same bytes every time
        static const std::set<std::string> packedKinds{".png", ".ogg", ".acb", ".awb"};
        // These kinds are compressed already (cue sheets are ZIPs themselves), so deflating them
        // again would gain next to nothing.
        bool isPacked = packedKinds.contains(fs::path(object.name).extension());
        zip_set_file_compression(archive, zip_uint64_t(index), isPacked ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
    }
    if (zip_close(archive)) throw std::runtime_error("cannot write a bundle");
    zip_source_open(source);
    // The position at the end tells the size; reading then starts over from the beginning.
    zip_source_seek(source, 0, SEEK_END);
    std::string bytes(size_t(zip_source_tell(source)), '\0');
    zip_source_seek(source, 0, SEEK_SET);
    zip_source_read(source, bytes.data(), bytes.size());
    zip_source_close(source);
    zip_source_free(source);
    return bytes;
}

// What was taken away may leave its folders, which mean nothing.
bool isEmptyFolder(const fs::path& path) {
    auto isFile = [](auto& entry) { return entry.is_regular_file(); };
    // A folder that holds nothing but other folders counts as empty too. Files are sorted out by
    // the first test, as the iterator would throw on them.
    return fs::is_directory(path) && std::ranges::none_of(fs::recursive_directory_iterator(path), isFile);
}
std::vector<fs::path> sortedFiles(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::directory_iterator(folder))
        if (!isEmptyFolder(entry.path())) files.push_back(entry.path());
    // The system lists a folder in no fixed order. Sorted, the same files give the same archive
    // and so the same version.
    std::ranges::sort(files);
    return files;
}

// Declared ahead because the two functions call each other: a cue sheet is an archive of objects,
// and may itself be an object.
void addObjects(std::vector<Object>& objects, const fs::path& file);
std::string cueSheet(const fs::path& folder) {
    std::vector<Object> sounds;
    for (auto& file : sortedFiles(folder)) addObjects(sounds, file);
    return zip(sounds);
}

void addObjects(std::vector<Object>& objects, const fs::path& file) {
    auto name = file.filename().string();
    // Cue sheets are folders too, so they are told apart before the general case for folders,
    // which takes atlases only.
    if (file.extension() == ".acb" || file.extension() == ".awb") {
        objects.push_back({name, cueSheet(file)});
    } else if (fs::is_directory(file)) {
        if (file.extension() != ".atlas") throw std::runtime_error(file.string() + ": no folder of a known kind");
        auto atlas = packAtlas(file);
        auto stem = file.stem().string();
        // A picture without a name of its own is the whole atlas: "Common.atlas" gives
        // "Common.png" for it, and "Common/hp.png" for one called "hp".
        for (auto& [own, png] : atlas.pictures)
            objects.push_back({(own.empty() ? stem : stem + "/" + own) + ".png", png});
        objects.push_back({name, atlas.list});
    } else if (file.extension() == ".sound") {
        objects.push_back({file.stem().string() + ".ogg", makeSound(file)});
    } else if (file.extension() == ".svg" || file.extension() == ".page") {
        objects.push_back({file.stem().string() + ".png", drawPicture(file)});
    } else {
        objects.push_back({name, readFile(file)});
    }
}

// Fonts may be passed on together with their licence only.
const std::string& licenceOf(const fs::path& file) {
    static const std::set<std::string> fonts{".ttf", ".otf", ".ttc"};
    // Read once, at the first call, even if several workers come at the same time. Both strings
    // live until the program ends, so references to them stay valid.
    static const std::string none, open = engine::readContent("samples/OFL.txt");
    if (!fonts.contains(file.extension())) return none;
    if (open.empty()) throw std::runtime_error(file.string() + ": its licence is missing");
    return open;
}

// Goes by the last extension alone, for files and folders alike: a folder "SE.cpk.bytes" is plain
// because of ".bytes".
bool isPlain(const fs::path& file) {
    static const std::set<std::string> kinds{".bytes", ".mp4", ".usm", ".html", ".htm", ".xml"};
    return kinds.contains(file.extension());
}

class Storage {
public:
    Storage(fs::path served, fs::path package) : served_(std::move(served)), package_(std::move(package)) {
        readMemory();
    }

    void readRules(const fs::path& file) {
        std::istringstream lines(readFile(file));
        std::string line;
        while (std::getline(lines, line)) {
            std::istringstream words(line);
            Rule rule;
            // Lines with fewer than two words, blank ones among them, are passed over like
            // remarks. A missing key type just stays empty.
            if (line.starts_with('#') || !(words >> rule.beginning >> rule.attribute)) continue;
            words >> rule.keyType;
            rules_.push_back(rule);
        }
    }
    void find(const fs::path& root, const fs::path& folder) {
        for (auto& file : sortedFiles(folder)) {
            // Names are relative to the source folder, not to the one being searched, so that
            // parts from several sources meet under one name.
            auto name = fs::relative(file, root).string();
            if (name == "storage.txt") continue;
            // Plain entries come first and keep their extension, even as folders. Other files and
            // ".bundle" folders lose it, and what remains is a folder to look into.
            if (isPlain(file))
                take(name, file);
            else if (file.extension() == ".bundle" || !fs::is_directory(file))
                take(withoutKind(name), file);
            else
                find(root, file);
        }
    }

    // The order matters: deleting and listing need all of made_, and the memory comes last, so a
    // run that throws earlier leaves the former memory in place.
    void write() {
        if (auto names = scriptNames(); !names.empty())
            add(std::string(ScriptFolder) + "ScriptFileList", names, [&] { return seal("ScriptFileList.txt", names); });
        makeAll();
        forgetOthers();
        writeList(served_, true);
        writeList(package_, false);
        writeMemory();
    }

private:
    // Pictures and sounds take their time, so several entries are made at once.
    void makeAll() {
        std::vector<std::pair<std::string, std::vector<fs::path>>> all(sources_.begin(), sources_.end());
        // Hands each index to exactly one worker, so no entry is made twice and a slow one holds
        // up only its own thread.
        std::atomic<size_t> next = 0;
        auto work = [&] {
            for (size_t i; (i = next++) < all.size();) {
                auto& [name, parts] = all[i];
                std::string print;
                for (auto& part : parts) print += fingerprint(part);
                add(name, print, [&] { return make(name, parts); });
            }
        };
        // Declared after what the workers use, so it is destroyed first: if one throws, the
        // futures still wait for the others before the shared variables go.
        std::vector<std::future<void>> workers;
        // Half the processors, from one to four: 6 give 3, 16 give 4, and 0, which stands for an
        // unknown number, gives 1.
        for (uint32_t i = 0; i < std::clamp(std::thread::hardware_concurrency() / 2, 1u, 4u); ++i)
            workers.push_back(std::async(std::launch::async, work));
        for (auto& worker : workers) worker.get(); // throws what went wrong
    }

    struct Rule {
        std::string beginning, attribute, keyType;
    };
    struct Made {
        std::string fingerprint, version, crc, size;
        std::string line(const std::string& name, const Rule& rule) const {
            // With the attribute "GAME", 1024 bytes and no key type, this gives
            // "<version>,GAME,1024,<crc>,<name>". A key type becomes a sixth column.
            auto text = version + "," + rule.attribute + "," + size + "," + crc + "," + name;
            return text + (rule.keyType.empty() ? "" : "," + rule.keyType) + "\n";
        }
    };

    void take(const std::string& name, const fs::path& file) {
        auto& parts = sources_[name];
        // Only folders may share a name. Looking at the first part is enough, as a second one gets
        // in only if the first is a folder. "Back/a.svg" and "Back/a.page" both become "Back/a"
        // and are refused.
        if (!parts.empty() && !(fs::is_directory(file) && fs::is_directory(parts[0])))
            throw std::runtime_error(file.string() + ": " + parts[0].string() + " has the same name");
        parts.push_back(file);
    }
    static std::string withoutKind(const std::string& name) { return fs::path(name).replace_extension().string(); }
    Rule ruleOf(const std::string& name) const {
        auto fits = [&](const Rule& rule) { return name.starts_with(rule.beginning); };
        auto rule = std::ranges::find_if(rules_, fits);
        return rule == rules_.end() ? Rule{"", "GAME", ""} : *rule;
    }

    // Names, sizes and times of all files: what a change of any of them changes.
    static std::string fingerprint(const fs::path& file) {
        std::string text = BuilderVersion;
        auto addFile = [&](const fs::path& f) {
            auto time = fs::last_write_time(f).time_since_epoch().count();
            // The licence is part of the text, so that fonts are bundled again when it changes.
            text +=
                f.string() + ":" + std::to_string(fs::file_size(f)) + ":" + std::to_string(time) + ";" + licenceOf(f);
        };
        if (!fs::is_directory(file)) {
            addFile(file);
        } else {
            // The set puts the paths in order; otherwise an unchanged folder could give another
            // fingerprint and be made again for nothing.
            std::set<fs::path> files;
            for (auto& entry : fs::recursive_directory_iterator(file)) {
                if (entry.is_regular_file()) files.insert(entry.path());
            }
            for (auto& f : files) addFile(f);
        }
        return text;
    }

    std::string scriptNames() const {
        std::string names;
        for (auto& [name, folders] : sources_) {
            if (!name.starts_with(ScriptFolder)) continue;
            for (auto& file : sortedFiles(folders[0])) names += file.filename().string() + "\n";
        }
        return names;
    }
    static std::string bundle(const std::vector<Object>& objects) {
        auto bytes = zip(objects);
        auto length = uint32_t(bytes.size());
        std::string front;
        // Lowest byte first: a length of 300 (0x012C) becomes 2C 01 00 00.
        for (int32_t shift = 0; shift < 32; shift += 8) front += char(length >> shift);
        return front + bytes;
    }
    static std::string seal(const std::string& name, const std::string& text) {
        return bundle({{name, DidAviZerevEvoz::CatGame3(text)}});
    }

    // The first part decides the kind for all of them, which works because take() lets only
    // folders share an entry.
    static std::string make(const std::string& name, const std::vector<fs::path>& parts) {
        auto& file = parts[0];
        if (file.extension() == ".usm") return makeMovie(file);
        std::vector<Object> objects;
        if (fs::is_directory(file)) {
            for (auto& folder : parts) {
                for (auto& part : sortedFiles(folder)) addObjects(objects, part);
            }
        } else {
            addObjects(objects, file);
        }
        // Plain entries get neither the length in front nor a licence: a folder is a bare ZIP, a
        // single file its own bytes.
        if (isPlain(file)) return fs::is_directory(file) ? zip(objects) : objects[0].content;
        for (auto& object : objects) {
            if (auto& licence = licenceOf(object.name); !licence.empty()) {
                // Adding to the vector makes the loop's iterator invalid, so the loop must end
                // here. One licence serves all fonts of the bundle.
                objects.push_back({"OFL.txt", licence});
                break;
            }
        }
        if (name.starts_with(ScriptFolder)) {
            // Scripts are enciphered one by one before packing; add() then treats the whole bundle
            // like any other.
            for (auto& object : objects) object.content = DidAviZerevEvoz::CatGame3(object.content);
        }
        return bundle(objects);
    }

    // "content" is only what the result depends on, such as a fingerprint of the sources.
    // makeBytes does the costly work and is called only if that has changed or the stored file is
    // gone.
    template<class Make> void add(const std::string& name, const std::string& content, Make makeBytes) {
        auto rule = ruleOf(name);
        // The key type counts because it changes the bytes. The attribute is left out: it changes
        // the lists alone, and these are written every time.
        auto print = game::wire::hex(game::wire::sha1(BuilderVersion + name + rule.keyType + content));
        auto known = memory_.find(name);
        if (known != memory_.end() && known->second.fingerprint == print &&
            fs::exists(fileOf(served_, known->second.version))) {
            std::scoped_lock lock(making_);
            made_[name] = known->second;
            return;
        }
        std::string bytes = makeBytes();
        // Names without an extension are bundles and get enciphered; plain files keep theirs and
        // are stored as they are.
        if (fs::path(name).extension().empty()) {
            std::string key;
            if (!rule.keyType.empty()) key = DidAviZerevEvoz::GetAssetbundleKey(rule.keyType).value();
            bytes = DidAviZerevEvoz::CatGame4(bytes, key);
        }
        // The name goes into the hash, so two entries with equal bytes still have separate files.
        auto version = game::wire::hex(game::wire::sha1(name + bytes)).substr(0, 16);
        writeFile(fileOf(served_, version), bytes);
        // Locked only now, so that making and writing run side by side. memory_ needs no lock, as
        // the workers just read it.
        std::scoped_lock lock(making_);
        made_[name] = {print, version, std::to_string(game::Crc32::Compute(bytes)), std::to_string(bytes.size())};
    }

    static fs::path fileOf(const fs::path& folder, const std::string& version) {
        // Version "3fa90c1d22e4b567" lies in "3f/3fa90c1d22e4b567.bin".
        return folder / version.substr(0, 2) / (version + ".bin");
    }

    // What no entry names any more goes away; the package holds copies of its part.
    void forgetOthers() {
        std::set<fs::path> wanted;
        for (auto& [name, entry] : made_) {
            wanted.insert(fileOf(served_, entry.version));
            // An entry that has lost this attribute isn't wanted in the package any more, so its
            // copy there goes away below.
            if (ruleOf(name).attribute != "SYSTEM") continue;
            auto copy = fileOf(package_, entry.version);
            wanted.insert(copy);
            fs::create_directories(copy.parent_path());
            fs::copy_file(fileOf(served_, entry.version), copy, fs::copy_options::update_existing);
        }
        for (auto& folder : {served_, package_}) {
            // Collected first and removed afterwards, so that the folders don't change under the
            // iterator. Only ".bin" files are considered, which spares lists, version and memory.
            std::vector<fs::path> others;
            for (auto& entry : fs::recursive_directory_iterator(folder)) {
                if (entry.path().extension() == ".bin" && !wanted.contains(entry.path()))
                    others.push_back(entry.path());
            }
            for (auto& file : others) fs::remove(file);
        }
    }

    void writeList(const fs::path& folder, bool isWhole) const {
        std::string lines;
        for (auto& [name, entry] : made_) {
            auto rule = ruleOf(name);
            if (isWhole || rule.attribute == "SYSTEM") lines += entry.line(name, rule);
        }
        // The version covers the entries' lines alone, while the checksum in the first line of the
        // text covers the "@sample" line too.
        auto version = std::to_string(game::Crc32::Compute(lines));
        auto body = "@sample\n" + lines;
        auto text = "~" + std::to_string(game::Crc32::Compute(body)) + "\n" + body;
        // The served list has its version in its name, so old ones would pile up. This must come
        // before writing, or the new list would go as well.
        for (auto& entry : sortedFiles(folder)) {
            if (entry.extension() == ".txt") fs::remove(entry);
        }
        writeFile(folder / (isWhole ? "AssetStorage." + version + ".txt" : "AssetStorage.txt"),
                  DidAviZerevEvoz::CatGame3(text));
        // Stays readable and names the current list: its text is the number in that list's file
        // name.
        if (isWhole) writeFile(folder / "version", version);
    }

    void readMemory() {
        fs::create_directories(served_);
        fs::create_directories(package_);
        if (!fs::exists(served_ / "memory")) return;
        std::istringstream lines(readFile(served_ / "memory"));
        std::string name;
        Made entry;
        // Four words, one space, and the rest of the line is the name, which may therefore contain
        // spaces. Reading ends at the first line of another form.
        while (lines >> entry.fingerprint >> entry.version >> entry.crc >> entry.size && lines.ignore() &&
               std::getline(lines, name)) {
            memory_[name] = entry;
        }
    }
    void writeMemory() const {
        std::string lines;
        // Written from made_, so entries without a source drop out. The order of the columns must
        // match readMemory().
        for (auto& [name, entry] : made_) {
            lines += entry.fingerprint + " " + entry.version + " " + entry.crc + " " + entry.size + " " + name + "\n";
        }
        writeFile(served_ / "memory", lines);
    }

    fs::path served_, package_;
    std::vector<Rule> rules_;
    std::map<std::string, std::vector<fs::path>> sources_; // a file or folders for each entry
    std::map<std::string, Made> memory_, made_;            // of the last time, of this time
    std::mutex making_;                                    // for the second
};
}

// The bare ZIP, without a length in front and without a cipher.
void writeCueSheet(const fs::path& folder, const fs::path& file) { writeFile(file, cueSheet(folder)); }

void writeBundles(const std::vector<fs::path>& sources, const fs::path& served, const fs::path& package) {
    Storage storage(served, package);
    for (auto& folder : sources) {
        if (!fs::exists(folder)) continue;
        // Rules of later folders are added behind those of earlier ones, so where both fit a name,
        // the earlier folder wins.
        if (auto rules = folder / "storage.txt"; fs::exists(rules)) storage.readRules(rules);
        storage.find(folder, folder);
    }
    storage.write();
}
}
