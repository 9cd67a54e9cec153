using Kr.Content.World;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>Hard ground is torn up, soil brought, pushed into humps, rolled, and driven over.</summary>
public sealed class BuildsTheHumps : CareerJourney
{
    private const string Site = "EVO1_Heath_001", Plant = "GravelPlantEVO1";

    public override bool IsLong => true;

    protected override string Id => "EVOI_Landscape_50x25_01";

    protected override string[] Before => [.. FirstFour, "EVOI_Landscape_25x25_01"];

    protected override int Level => 3;

    protected override void Work()
    {
        Own(TREVA_Z20_Dozer, Site, -14, 14.5f, 90);
        Own(Quist_C11_Compactor, Site, -17, 5, 90);
        Own(Ostrin_T66_Dumper6x4, Site, 0, -7, 90);
        HearOut("1 letter");
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        Pass(1);
        See("2 heath");
        RipAll();
        See("3 ripped");
        HearOut("4 soil");
        Hold(KeyCode.W, 6); // out of the truck's way
        ChangeTo(Ostrin_T66_Dumper6x4, "T66");
        SellLoad(Plant);
        FillUnder("SOIL", Plant);
        BringLoad(Site);
        HearOut("5 shape");
        LeaveTheSite();
        ChangeTo(TREVA_Z20_Dozer, "Z20");
        See("6 heap");
        PushAll<KrConditionTerrainSculpting>();
        HearOut("7 firm");
        Hold(KeyCode.W, 6);
        ChangeTo(Quist_C11_Compactor, "C11");
        RollAll();
        HearOut("8 lap");
        See("8 humps");
        Parcel heath = Layout.Shared[Site];
        foreach (var (right, deep) in new[] { (-12, 14.5f), (12, 14.5f), (12, 5.5f), (-12, 5.5f) }) Follow(heath.At(right, deep));
        SeeTheResult("9 track");
        HearOut("10 resolved");
    }
}
