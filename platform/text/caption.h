#pragma once
#include <QList>
#include <QString>
#include <QStringBuilder>
#include <concepts>

#include "platform/doors/hook.h"

// The number of a text of langqn/texts.tsv, known by its name: Txt::Clientes. TextId{} is none.
struct TextId {
    int number = 0;

    explicit constexpr operator bool() const { return number != 0; }
    friend constexpr bool operator==(TextId, TextId) = default;
    friend constexpr bool operator<(TextId a, TextId b) { return a.number < b.number; }
};

// Finds a text. core/texts fills it in when it has loaded them.
Hook<QString(TextId)>& captionSource();

// Words that follow the language: texts of the catalogue and fixed ones, joined. Txt::Modificar + " IVA"
class Caption {
  public:
    Caption() = default;
    Caption(TextId text);
    Caption(const QString& fixed);
    Caption(const char* fixed) : Caption(QString::fromUtf8(fixed)) {}
    template <class A, class B>
    Caption(const QStringBuilder<A, B>& fixed) : Caption(QString(fixed)) {}
    Caption(int) = delete;  // 0 would pass for a pointer

    QString text() const;  // in the language of this moment
    bool isEmpty() const { return parts.isEmpty(); }

    Caption& operator+=(const Caption& other);
    friend Caption withoutAccessKey(Caption caption);

  private:
    struct Part {
        TextId id;
        QString fixed;
        bool accessKey = true;
    };
    QList<Part> parts;
};

// Without the "&" of a button's text: withoutAccessKey(Txt::Borrar) + " " + Txt::Tiquets
Caption withoutAccessKey(Caption caption);

template <class T>
concept FollowsLanguage = std::same_as<T, TextId> || std::same_as<T, Caption>;

// Sums of plain strings stay Qt's.
template <class A, class B>
requires(FollowsLanguage<A> || FollowsLanguage<B>) Caption operator+(const A& left, const B& right) {
    Caption sum(left);
    sum += right;
    return sum;
}
