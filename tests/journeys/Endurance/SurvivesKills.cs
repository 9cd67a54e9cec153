using System.Globalization;
using Kr.Engine;

namespace Journeys;

/// <summary>
/// A late company with a running mission, a load on a hook and dug ground is saved again and again, and the game is killed at any moment.
/// Each time it comes back with the last whole saved game. KILLS=20 is a shorter one; COMPANY=folder takes the player's data from there.
/// </summary>
public sealed partial class SurvivesKills : Journey
{
    private const int UsualKills = 200;

    private int kills, interrupted;

    public override bool IsLong => true;

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    private static int Kills =>
        int.TryParse(Environment.GetEnvironmentVariable("KILLS"), CultureInfo.InvariantCulture, out int wanted) ? wanted : UsualKills;

    protected override void Begin()
    {
        if (KilledGame.OwnFolder is { } folder) Folders.UseRoot(folder);
        else if (Environment.GetEnvironmentVariable("COMPANY") is { } kept) Copy(kept, Folders.Persistent);
        base.Begin();
    }

    protected override void Play()
    {
        if (KilledGame.OwnFolder is not null)
        {
            SaveUntilKilled();
            return;
        }
        PrepareCompany();
        App.ShutDown();
        int sideBySide = Math.Max(1, Environment.ProcessorCount / 2);
        Parallel.For(0, sideBySide, new ParallelOptions { MaxDegreeOfParallelism = sideBySide }, KillOneAfterTheOther);
        Check(interrupted > Kills / 4, $"many of {Kills} kills hit a save, not only {interrupted}");
    }

    /// <summary>Each of those that run side by side has a company of its own.</summary>
    private void KillOneAfterTheOther(int number)
    {
        string folder = Path.Combine(Path.GetDirectoryName(Folders.Persistent)!, $"killed{number}");
        Copy(Folders.Persistent, Path.Combine(folder, Path.GetFileName(Folders.Persistent)));
        var chance = new Random(number);
        int saved = FirstNumber;
        while (Interlocked.Increment(ref kills) is var kill && kill <= Kills)
        {
            using var game = new KilledGame(Name, folder);
            int loaded = game.AwaitCompany();
            Check(loaded == saved || loaded == saved + 1, $"the company is that of save {saved} or the next, not {loaded}");
            saved = game.Kill(chance) ?? loaded;
            if (game.WasSaving) Interlocked.Increment(ref interrupted);
            if (kill % 10 == 0) Console.WriteLine($"{kill} kills, {interrupted} in the middle of one of {saved - FirstNumber} saves");
        }
    }

    private static void Copy(string from, string to)
    {
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
