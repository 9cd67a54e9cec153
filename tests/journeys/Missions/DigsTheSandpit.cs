/*
 * Plays the career mission that brings a company its first backhoe. Work buys it at the dealer,
 * digs the pit into the waiting truck, sells that earth at the plant, and returns with sand in the
 * same truck. The load has to be sold before sand is filled in. Learning a skill comes last,
 * because it is done in the company's menu after the final words.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A backhoe is bought, a pit dug with it, the earth sold, and sand brought to the school.</summary>
public sealed class DigsTheSandpit : CareerJourney
{
    private const string Plant = "GravelPlantEVO1";

    /// <summary>
    /// A place on the map rather than on the site. DigsAsTold drives to it too, so a change here
    /// moves both journeys.
    /// </summary>
    internal static readonly Vector2 School = new(-487.5f, -787.5f);

    public override string Id => "EVOI_GameStart_25x25_02";

    protected override string[] Before => ["EVOI_GameStart_25x25_01"];

    protected override void Work()
    {
        HearOut("1 letter");
        BuyTheBackhoe();
        // Ends only in the second part with its arrival task gone; a missing task alone could also
        // mean that the part hasn't begun.
        Drive(static () => Mission!.CurrentSubmissionIndex == 1 && !Task<KrConditionMachineTrigger>(), 300, School);
        Until(static () => Task<KrConditionDigging>(), "the pit can be dug", 30);
        Pass(1.5f);
        See("4 pit");
        KrMachine truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        DigUntil(static () => !Task<KrConditionDigging>(), truck, 16, bucket => { if (bucket == 2) See("5 digs"); });
        HearOut("6 dirt");
        ChangeTo(truck.data.machineID, "D31");
        Pass(1);
        See("7 sell");
        LeaveTheSite(12);
        SellLoad(Plant);
        See("8 sold");
        FillUnder("SAND", Plant);
        See("9 filled");
        BringTheSand();
        SeeTheResult("10 fish");
        HearOut("11 finished");
        LearnASkill();
    }

    private void BuyTheBackhoe()
    {
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Parcel dealer = Layout.Shared["VehicleTraderEVO1"];
        Drive(static () => false, 240, dealer.At(0, 8));
        // Arriving starts a scene, and the dealer's window is opened only when the game runs
        // again.
        Until(static () => KrAdministration.GameRunning && !KrAdministration.CinematicActive, "the dealer has been shown", 30);
        Pass(1);
        See("2 dealer");
        OpenPlace(KrUIScreen.ScreenType.VehicleTrader);
        See("3 choice");
        Buy(Ostrin_B43_Backhoe);
        ChangeTo(Ostrin_B43_Backhoe, "B43");
        // The purchase ends the first part, and the drive to the school belongs to the second.
        Until(static () => Mission!.CurrentSubmissionIndex == 1, "the machine is there", 20);
        Pass(1);
    }

    /// <summary>Hedda says which. The company's menu, where that is done, ends the mission.</summary>
    private void LearnASkill()
    {
        EnterRoom(KrUIScreen.ScreenType.ProfileSkills);
        See("12 skills");
        PressLearn();
        // The sum counts what was learned in every skill, so it is 1 only if the company came here
        // with none.
        Check(Company.Data.LearnedSkills.Values.Sum() == 1, "a skill is learned");
        LeaveMenu();
    }

    /// <summary>Turns before the gate and backs in.</summary>
    private void BringTheSand()
    {
        KrConditionUnloadBulk pit = Task<KrConditionUnloadBulk>()!;
        TipOnSite(0.6f, 0);
        Until(() => !Task<KrConditionUnloadBulk>(), $"the pit is full, not {pit.Progress:0.00}", 20);
    }
}
