using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Any mission without its work: each part is begun, saved, taken up again after the game was left, and skipped. Nothing of it may stay
/// behind in the end but its result and its pay.
/// </summary>
public sealed class SkipsThroughAMission : MissionJourney
{
    private const int Level = 20;

    public override IEnumerable<string> Cases => AllMissions.Ids;

    /// <summary>The tests skip through all of them in a few companies: <see cref="SkipsThroughAStage"/>.</summary>
    public override bool IsLong => true;

    protected override void Play()
    {
        BeginAfterOpeners(Level, Case);
        int money = Company.PlayerMoney;
        for (int part = 0; IsAt(part); part++)
        {
            AwaitWork(Case, part);
            if (!IsAt(part)) break;
            See($"{part + 1} begins");
            ComeBack(Case, part);
            if (!IsAt(part)) continue;
            SkipPart(() => IsAt(part), $"part {part}");
        }
        DismissWindows();
        Check(Company.HasFinishedMission(Case), "the company remembers it");
        int paid = Company.PlayerMoney - money;
        Console.WriteLine($"{Case} has paid {paid}");
        Check(!KrMachineManager.Instance.ActiveMachineData.Exists(static machine => machine.machineExistence
            == KrMachineExistence.Temporary), "no machine that was lent is left");
        See("ended");
    }

    /// <summary>Others may follow by themselves.</summary>
    private bool IsAt(int part) => IsAt(Case, part);
}
