using Groundwork;
using Groundwork.Benchmarks;
using Kr.Engine;

if (args is ["--bench", .. var names])
{
    AllBenchmarks.Print(names);
    return 0;
}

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
