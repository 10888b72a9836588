#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

namespace HollixSDK {

/// Whether a group of rules applies to the player. It keeps no answer: each call measures anew.
class Condition {
public:
    virtual ~Condition() = default;
    virtual bool evaluate() const = 0;
};

class TrueCondition : public Condition {
public:
    bool evaluate() const override { return true; }
};

class FalseCondition : public Condition {
public:
    bool evaluate() const override { return false; }
};

enum class CompositeConditionType : int { AND = 0, OR = 1 };

/// Asks its children in order, until one decides. Without any it holds, whatever its type.
class CompositeCondition : public Condition {
public:
    explicit CompositeCondition(CompositeConditionType type) : _type(type) {}

    void addCondition(std::shared_ptr<Condition> child) { _children.push_back(std::move(child)); }
    bool evaluate() const override;

private:
    CompositeConditionType _type;
    std::vector<std::shared_ptr<Condition>> _children;
};

enum class OperatorType : int { EQ, NE, GT, GE, LT, LE, IN, NOTIN, CONTAINS, NOTCONTAINS };
extern const std::map<std::string, OperatorType> kStringOperatorTypeMap;

/// For `int` and `double`. The operators for sets and texts are a mistake, and never hold.
template <class Number>
bool compare(OperatorType operation, const Number& measured, const Number& configured);

}  // namespace HollixSDK
