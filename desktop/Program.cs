using Groundwork;
using Kr;
using Kr.Engine;

Folders.UsePlayers();
if (LaunchOptions.Take(args) is { } exitCode) return exitCode;
using FolderLock? files = FolderLock.Take(Folders.Persistent);
if (files is null) return TellWhy("Groundwork is already running.", "Only one copy can work on your saved games.");
CrashReport.Watch();
bool hasStarted = false;
try
{
    using GameWindow window = Game.OpenWindow();
    window.RestorePlace();
    SoundMixer.OpenLoudspeakers();
    Game.Begin();
    hasStarted = true;
    window.Run();
    window.KeepPlace();
    SoundMixer.Close();
    return 0;
}
catch (StartException e)
{
    return TellWhy(e.Message, e.Detail);
}
catch (Exception e) when (!hasStarted)
{
    CrashReport.Write($"{e}");
    Exception reason = e.GetBaseException(); // a library may be missed while a class is prepared that needs it
    return TellWhy(reason is DllNotFoundException ? "A part of the game or of this system is missing." : "The game could not start.",
        reason.Message);
}

// The terminal hears it first: a message box may wait for its button, or not appear at all.
static int TellWhy(string message, string detail)
{
    Console.Error.WriteLine($"{message} {detail}");
    Desktop.Ask("Groundwork", $"{message}\n\n{detail}".TrimEnd());
    return 1;
}
