using Journeys;
using Kr.Engine;

string[] options = [.. args.Where(static a => a.StartsWith('-'))], names = [.. args.Except(options)];
if (options.Except(["--list", "--watch", "--try", "--draft"]).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"There is no option {unknown}. These are: --list, --watch NAME, --try NAME, --draft.");
    return 2;
}

List<JourneyEntry> chosen = JourneyList.Choose(names, out string? nothing);
if (nothing is not null)
{
    Console.Error.WriteLine($"There is no journey \"{nothing}\". ./journeys --list names them all.");
    return 2;
}

if (options.Contains("--draft")) Harness.Quality = PictureLevel.Draft;
try
{
    if (options.Contains("--list")) return JourneyList.Print(chosen);
    if (options.Contains("--try")) return Harness.Try(chosen[0].Create());
    return chosen is [var only] ? Harness.Play(only.Create(), options.Contains("--watch")) : JourneyRunner.PlayAll(chosen);
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})");
    return 1;
}
