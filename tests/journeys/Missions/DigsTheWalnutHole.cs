/*
 * Plays the mission with which a career starts, including a restart halfway through the digging.
 * Work digs a little, leaves and reloads the game, finishes the hole, drives the truck home and
 * checks pay and level. What was looked up before the restart isn't used after it.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// A new company's first mission: the hole is dug, the game left and taken up again in the middle, the earth loaded, the truck driven home,
/// and the work paid. The way home leads past its gates.
/// </summary>
public sealed class DigsTheWalnutHole : CareerJourney
{
    private const int MostBuckets = 12;

    public override string Id => KrMissionManager.START_TUTORIAL_ID;

    /// <summary>
    /// Being empty, this makes CareerJourney wait for the mission to begin by itself instead of
    /// preparing a company.
    /// </summary>
    protected override string[] Before => [];

    protected override void Work()
    {
        int money = Company.PlayerMoney;
        HearOut("2 Hedda");
        Until(static () => Task<KrConditionDigging>(), "the hole can be dug");
        Pass(1);
        See("3 begins");
        KrMachine truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        // Stops just past a tenth, so there is progress to compare after the restart while the
        // task still exists.
        DigUntil(static () => Task<KrConditionDigging>()!.Progress > 0.1f, truck, MostBuckets);
        See("4 digs");
        LeaveAndComeBack();
        // Looked up again, because the game was restarted and the earlier reference belongs to the
        // session that was left.
        truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        DigUntil(static () => !Task<KrConditionDigging>(), truck, MostBuckets);
        HearOut("5 good hole");
        SeeTheResult("5 orchard");
        DriveHome(truck);
        HearOut("8 yard");
        // Another mission may follow at once, so a changed ID counts as an end just as having no
        // mission does.
        Until(() => !Mission || Mission.metaData.missionID != Id, "the mission has ended", 60);
        // Compared with the money at the start, so the company's opening balance doesn't matter.
        Check(Company.PlayerMoney - money >= 6000, $"the work is paid, not {Company.PlayerMoney - money}");
        Check(Company.PlayerLevel == 1, "the company has its first level");
    }

    private void LeaveAndComeBack()
    {
        float progress = Task<KrConditionDigging>()!.Progress;
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        TakeTheSeat();
        Until(static () => Task<KrConditionDigging>(), "the mission goes on");
        Pass(1);
        See("4 goes on");
        // A hole left at 0.12 may come back as anything from 0.09 to 0.15.
        CheckNear(progress, Task<KrConditionDigging>()!.Progress, 0.03f, "progress after coming back");
    }

    private void DriveHome(KrMachine truck)
    {
        HearOut("6 truck");
        Pass(1);
        See("6 lesson");
        ChangeTo(truck.data.machineID, "D31");
        Until(static () => Task<KrConditionMachineTrigger>(), "the way home is shown");
        Pass(1);
        See("7 truck");
        Drive(static () => KrUIManager.ActiveWindow, 240, Layout.Shared["HomebaseEVO1"].At(0, 8));
    }
}
