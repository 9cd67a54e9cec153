using Groundwork;
using Kr;
using Kr.Engine;

if (LaunchOptions.Take(args) is { } exitCode) return exitCode;
using FolderLock? files = FolderLock.Take(Folders.Persistent);
if (files is null) return TellWhy("Groundwork is already running.", "Only one copy can work on your saved games.");
CrashReport.Watch();
try
{
    using GameWindow window = Game.OpenWindow();
    window.RestorePlace();
    SoundMixer.OpenLoudspeakers();
    Game.Begin();
    window.Run();
    window.KeepPlace();
    SoundMixer.Close();
    return 0;
}
catch (StartException e)
{
    return TellWhy(e.Message, e.Detail);
}
catch (DllNotFoundException e)
{
    return TellWhy("A part of the game or of this system is missing.", e.Message);
}

// The terminal hears it first: a message box may wait for its button, or not appear at all.
static int TellWhy(string message, string detail)
{
    Console.Error.WriteLine($"{message} {detail}");
    Desktop.Ask("Groundwork", message);
    return 1;
}
