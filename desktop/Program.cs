using Groundwork;
using Kr;
using Kr.Engine;

if (LaunchOptions.Take(args) is { } exitCode) return exitCode;
try
{
    using GameWindow window = Game.OpenWindow();
    SoundMixer.OpenLoudspeakers();
    Game.Begin();
    window.Run();
    SoundMixer.Close();
    return 0;
}
catch (StartException e)
{
    Log.Error($"{e.Message} {e.Detail}");
    Desktop.Ask("Groundwork", e.Message);
    return 1;
}
