// LibreOffice as the judge of the documents that we write.
#pragma once

#include <QString>

// The document as an HTML page, with every run of white space as one blank. One that is refused fails the test.
QString asWordProcessorShows(const QString& file);
