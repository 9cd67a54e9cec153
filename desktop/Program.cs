using Kr.Engine;

try
{
    using var window = new GameWindow("Groundwork", 1280, 720);
    window.Run();
    return 0;
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})");
    return 1;
}
