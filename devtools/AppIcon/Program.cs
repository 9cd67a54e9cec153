using DevTools.AppIcon;

// Draws the program's icon for all systems: dotnet run --project devtools/AppIcon
string folder = args is [var chosen] ? chosen : "desktop/icon";
File.WriteAllBytes(Path.Combine(folder, "Groundwork.png"), Drawing.Png(128));
File.WriteAllBytes(Path.Combine(folder, "Groundwork.ico"), IconFiles.ForWindows());
File.WriteAllBytes(Path.Combine(folder, "Groundwork.icns"), IconFiles.ForMac());
