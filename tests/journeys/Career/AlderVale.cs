using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Journeys;

/// <summary>
/// The first stage of a career in one game, by keys and mouse and on the money that the company earns. Each mission is a journey that can
/// also be played alone. Between them the game is left and taken up again, and the company is kept in out/AlderVale: FROM=8 goes on with
/// the one that has finished eight missions.
/// </summary>
public sealed class AlderVale : Journey
{
    private static readonly CareerJourney[] missions =
    [
        new DigsTheWalnutHole(), new DigsTheSandpit(), new FetchesThePallets(), new MendsTheWorkshop(), new SetsUpTheFair(),
        new DigsThePond(), new BuildsTheCottage(), new BuildsTheHumps(), new BuildsTheCulvert(), new RaisesAHouse(),
        new BuildsTheBarn(), new OpensTheGorge(), new LeasesTheWharf(),
    ];

    private static readonly int first = int.Parse(Environment.GetEnvironmentVariable("FROM") ?? "0");

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    private static string Kept(int done) => Path.Combine(Harness.OutFolder, nameof(AlderVale), $"{done}");

    protected override void Begin()
    {
        if (first > 0) Copy(Kept(first), Folders.Persistent);
        base.Begin();
    }

    protected override void Play()
    {
        if (first > 0) ComeBack();
        for (int i = first; i < missions.Length; i++)
        {
            missions[i].Continue(this);
            if (!KrMissionManager.IsMissionActive) LeaveAndComeBack(i + 1);
        }
    }

    private void LeaveAndComeBack(int done)
    {
        int money = KrProfileManager.ActiveProfile.PlayerMoney;
        DismissWindows(6);
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        Copy(Folders.Persistent, Kept(done));
        ComeBack();
        Check(KrProfileManager.ActiveProfile.PlayerMoney == money, "the company has its money again");
    }

    private void ComeBack()
    {
        TakeTheSeat();
        Console.WriteLine("machines: "
            + string.Join(", ", KrMachineManager.Instance.ActiveMachineData.Select(static data =>
                $"{data.machineID} {data.machineExistence} {(data.machineInstance ? data.machineInstance!.GetPosition() : default):0}")));
    }

    private static void Copy(string from, string to)
    {
        if (Directory.Exists(to)) Directory.Delete(to, recursive: true);
        foreach (string file in Directory.GetFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
