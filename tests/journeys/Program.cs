using Journeys;
using Kr.Engine;

bool isWatched = args.Contains("--watch"), isTried = args.Contains("--try");
string[] names = [.. args.Where(a => !a.StartsWith("--", StringComparison.Ordinal))];

foreach (string name in names)
    if (Harness.Find(name) is null)
    {
        Console.Error.WriteLine($"There is no journey \"{name}\". These are:\n{string.Join('\n', Harness.All.Select(j => j.Name))}");
        return 2;
    }

try
{
    return names switch
    {
        [] => Harness.PlayAll([.. Harness.All.Where(j => !j.IsLong)]),
        [var name] when isTried => Harness.Try(Harness.Find(name)!),
        [var name] => Harness.Play(Harness.Find(name)!, isWatched),
        _ => Harness.PlayAll([.. names.Select(n => Harness.Find(n)!)]),
    };
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})");
    return 1;
}
