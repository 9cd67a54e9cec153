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
    Game.Begin();
    window.Run();
    return 0;
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})");
    return 1;
}
