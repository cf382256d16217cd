#pragma once
#include <QList>
#include <QString>

// A formatted text: its runs of like characters. "\n" breaks a line.
struct TrozoTexto {
    QString texto;
    bool negrita = false, cursiva = false, subrayado = false;
};
using TextoConFormato = QList<TrozoTexto>;

// As the scales read it: plain characters with <b>, <i> and <u>. No tag spans a line break.
QString MarcadoBalanza(const TextoConFormato& texto);
TextoConFormato TextoDeMarcado(const QString& marcado);  // and back; other tags are text

// For files with one record in a line: the scales break a text at a "^", too.
QString EnUnaLinea(QString texto);
