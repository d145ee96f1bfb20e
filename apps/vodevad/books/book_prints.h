// The register book and the service books, as the menu and the toolbar ask for them. `folder` holds the tables of the
// firm. Every failure ends in a box, and after one nothing is shown.
#pragma once

#include "apps/vodevad/books/book_tables.h"

#include <functional>

namespace books {

// As text: printed or shown, as the user answers.
void STAMPAJ_REGISTAR_KNJIZICU(const QString& folder);
void STAMPAJ_REGISTAR_KNJIZICU_HISTORY(const QString& folder);
void STAMPAJ_SERVISNU_KNJIZICU(const QString& folder);
void STAMPAJ_SERVISNU_KNJIZICU_HISTORY(const QString& folder);

// As a page, opened by the desktop.
void STAMPAJ_REGISTAR_KNJIZICU_HTML(const QString& folder, database::Records records);
void STAMPAJ_SERVISNU_KNJIZICU_HTML(const QString& folder, database::Records records);

// One page for each venue, in the folder SERVICE of the program folder.
void STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA_HTML(const QString& folder);

// What these are made of.
bool writeBook(const QString& folder, const Book& book, const QString& path);
void printOrView(const QString& title, const QString& path, const std::function<bool()>& write);
void serviceBooksOfVenues(const QString& folder, Format format);

} // namespace books
