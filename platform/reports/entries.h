// The names of the entries of a report engine, for the libraries that define them.
#pragma once

// clang-format off
#define WORKING_REPORT_ENTRIES(X) \
    X(InitSyst) X(CloseSyst) X(FrNotifyError) X(LoadLangRes) X(SetWorkArea) X(RemoveDataSet) X(ClearDataSets) \
    X(LoadFromFile) X(Clear) X(PrepareReport) X(ShowReport) X(ShowPreparedReport) X(Print) X(DesignReport) \
    X(DoExport) X(GetErrors) X(AddVariable) X(SetVariable) X(GetVariable) X(DeletVariable)

// KALDERIX9 has these too, but they change nothing and answer 0.
#define UNSUPPORTED_REPORT_ENTRIES(X) \
    X(SetIcon) X(SetTitle) X(SetVisualActions) X(GetProperty) X(SetProperty) X(SetEventHandler) X(AddFunction) \
    X(SaveToFile) X(LoadStyleSheet) X(DeletCategory) X(SetScriptVar) X(GetScriptVar) X(Calc) X(SetMasterDetail) \
    X(SetResyncPair) X(SetUserDataSet) X(SetFieldAliases) X(Resync) X(ClearMasterDetail) X(ClearResyncPair) \
    X(SetADOConnectStr) X(SetADOConnectPartStr) \
    X(SetConvertNulls) X(SetDoublePass) X(SetPrintIfEmpty) X(SetSilentMode) X(SetNewSilentMode) X(SetMaxMemSize) \
    X(SetTempDir) X(SetUseFileCache) \
    X(SetCopies) X(SetCollate) X(SetPageNumbers) X(SetPrinter) X(SetPrintPages) X(SetShowDialog) X(SetReverse) \
    X(ClearOptions) \
    X(SetAllowEdit) X(SetButtons) X(SetDoubleBuffered) X(SetMaximized) X(SetBounds) X(SetOutlineVisible) \
    X(SetOutlineExpand) X(SetOutlineWidth) X(SetShowCaptions) X(SetZoom) X(SetZoomMode) \
    X(SetAuthor) X(SetCompressed) X(SetCreateDate) X(SetLastChange) X(SetDescription) X(SetInitString) X(SetName) \
    X(SetPassword) X(SetVersion)
// clang-format on
