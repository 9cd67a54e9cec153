/*
 * Plays a career mission in which one site is worked by dozer, truck and roller in turn. Work
 * first rents what the company lacks, then alternates between hearing the next instruction and
 * doing it, since each task only comes up after the one before. Machines that aren't needed are
 * moved off before the next one works. At the end PassGate takes the roller round the finished
 * track.
 */
using System.Numerics;
using Kr;
using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>Hard ground is torn up, soil brought, pushed into humps, rolled, and driven over.</summary>
public sealed class BuildsTheHumps : CareerJourney
{
    private const string Plant = "GravelPlantEVO1";

    public override bool IsLong => true;

    public override string Id => "EVOI_Landscape_50x25_01";

    protected override string[] Before => [.. FirstFour, "EVOI_Landscape_25x25_01"];

    protected override int Level => 3;

    protected override void Work()
    {
        HearOut("1 letter");
        ChangeTo(DROVIK_VS_D31_DumperCrane, "D31");
        Rent(Ostrin_T66_Dumper6x4, "T66");
        Rent(Quist_C11_Compactor, "C11");
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        // Rented last, so that the player already sits in the dozer when the ground is to be torn
        // up.
        Rent(TREVA_Z20_Dozer, "Z20");
        BringIn((0, -6), (-14, -4), (-9, 1));
        See("2 heath");
        RipAll();
        HearOut("4 soil");
        Hold(KeyCode.W, 6); // out of the truck's way
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        DriveToBay(Plant);
        FillUnder("SOIL", Plant);
        BringLoad("EVO1_Heath_001");
        HearOut("5 shape");
        LeaveTheSite();
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        See("6 heap");
        PushAll<KrConditionTerrainSculpting>();
        HearOut("7 firm");
        SendHome(); // the roller needs the whole site
        ChangeTo(Quist_C11_Compactor, "C11");
        BringIn((2, -8), (-4, 0), (-13, 2));
        RollAll();
        HearOut("8 lap");
        See("8 humps");
        // The corners of a rectangle, 24 m by 9 m, in the order of a lap, so each leg runs along
        // one side.
        foreach (var (right, ahead) in new[] { (-12, 2), (12, 2), (12, -7), (-12, -7) }) PassGate(OnSite(right, ahead).OnMap());
        SeeTheResult("9 track");
        HearOut("10 resolved");
    }

    /// <summary>The site is narrow: the machine turns towards a gate before it drives there.</summary>
    private void PassGate(Vector2 gate)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        new YardDriver(machine, Step).TurnTo(Degrees(gate - machine.GetPosition().OnMap()));
        Park(gate, static () => !Task<KrConditionMachineTrigger>());
    }
}
