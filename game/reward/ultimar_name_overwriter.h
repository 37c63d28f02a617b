#pragma once
// Some servants' treasure devices bear another name in one of their looks. Whoever shows a device of theirs writes its
// usual names first.
namespace engine {
class Label;
}
namespace game {
struct UserServantEntity;

struct UltimarNameOverwriter {
    static void SetOverwriteNpLabel(const UserServantEntity& servant, engine::Label& name, engine::Label& ruby);
};
}
