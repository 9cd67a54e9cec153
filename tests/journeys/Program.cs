/*
 * Splits the command line into options and journey names, plays what was chosen and returns the
 * exit code: 2 for an unknown option or name, 1 for a StartException.
 */
using Journeys;
using Kr.Engine;

const string Known = "--list, --watch NAME, --try NAME, --keep, --draft, --quality=LEVEL, --size=WIDTHxHEIGHT, --language=CODE";
string[] options = [.. args.Where(static a => a.StartsWith('-'))], names = [.. args.Except(options)];
// Find stops at the first option that Take refuses; those before it have already been handed over.
if (Array.Find(options, static option => !Harness.Take(option)) is { } unknown)
{
    Console.Error.WriteLine($"There is no option {unknown}. These are: {Known}.");
    return 2;
}

List<JourneyEntry> chosen = JourneyList.Choose(names, out string? nothing);
if (nothing is not null)
{
    Console.Error.WriteLine($"There is no journey \"{nothing}\". ./journeys --list names them all.");
    return 2;
}

try
{
    if (options.Contains("--list")) return JourneyList.Print(chosen);
    if (options.Contains("--try")) return Harness.Try(chosen[0].Create());
    // Only a single chosen journey heeds --watch.
    return chosen is [var only] ? Harness.Play(only.Create(), options.Contains("--watch")) : JourneyRunner.PlayAll(chosen);
}
catch (StartException e)
{
    Console.Error.WriteLine($"{e.Message} ({e.Detail})");
    return 1;
}
