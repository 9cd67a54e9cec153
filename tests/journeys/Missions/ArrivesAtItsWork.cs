using System.Numerics;
using Kr;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Whoever has his machine brought to the site by the map can begin there. The excavator crawled sixty metres from the street to its pit,
/// and the dozer thirty; another excavator stood before a fence, with the crane's place behind it. Whoever skips a step stays on the site,
/// too. A backhoe loader, which digs behind it, looked at its pit, and the truck with the sand for it waited round the corner. Beside a
/// house that nearly fills its site, a truck with goods stood in the street.
/// </summary>
public sealed class ArrivesAtItsWork : MissionJourney
{
    private const string Tram = "EVOIII_Industrial_75x50_01", Lime = "EVOIII_Residential_50x25_01", Ducks = "EVOI_Landscape_25x25_01",
        Teatime = "EVOI_Residential_25x25_02";

    /// <summary>Metres from the middle of a machine to the nearest side of its work.</summary>
    private const float Near = 9;

    /// <summary>Nobody asks whether he wants to pay for the way.</summary>
    private const int Plenty = 1_000_000;

    public override IEnumerable<string> Cases => [Tram, Lime, Ducks, Teatime];

    protected override void Play()
    {
        if (Case == Ducks) ComeBackwards();
        else if (Case == Teatime) BringGoods();
        else ComeForwards();
    }

    private void ComeBackwards()
    {
        BeginAfter(20, [], Case, () =>
        {
            GiveMachines(Ostrin_B43_Backhoe); // it begins with the truck
            Company.AdjustPlayerMoney(Plenty);
        });
        AwaitWork(Case, 0);
        Arrive(Ostrin_B43_Backhoe, "ring", isBackwards: true);
        Skip(0);
        KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!.GetInChildren<KrBulkCargoComponent>()!
            .terrain!.SpawnVehicleTerrain(5, GroundType.SAND_CARGO);
        Arrive(DROVIK_VS_D31_DumperCrane, "sand", isBackwards: true);
        Check(Says(Words, KrText.Hint_tipOnSite), $"he only has to back up: {Words}");
    }

    private void BringGoods()
    {
        BeginAfter(20, [], Case, static () => Company.AdjustPlayerMoney(Plenty));
        AwaitWork(Case, 0);
        SkipPart(() => IsAt(Case, 0), "part 1");
        AwaitWork(Case, 1);
        KrCargoAreaMobile bed = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!.CargoArea!;
        Check(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData("Pallet_Bricks_01")!), "the truck has a pallet");
        Arrive(DROVIK_VS_D31_DumperCrane, "goods");
    }

    private void ComeForwards()
    {
        KrMachine.MachineID digger = Case == Tram ? BR_E56_Excavator : Dunmar_E34_Excavator;
        BeginAfter(20, [], Case, () =>
        {
            GiveMachines(digger, BR_Z36_Dozer);
            Company.AdjustPlayerMoney(Plenty);
            Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3; // else the streets before the site are closed to it
        });
        AwaitWork(Case, 0);
        Arrive(digger, "pit");
        if (Case == Lime) LookPastTheTree();
        Skip(0);
        Arrive(Case == Tram ? BR_Z36_Dozer : digger, "next");
        if (Case == Tram) Skip(1);
    }

    /// <summary>Its crown filled the picture beside the digger that had just been brought there.</summary>
    private void LookPastTheTree()
    {
        const float Enough = 0.7f;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        SwitchTo(KrMachineState.Function1);
        Pass(2);
        See($"{Case} beside the tree");
        float seen = ShareSeen(machine);
        Check(seen > Enough, $"the digger is seen beside the tree, not {seen:0%} of it");
        SwitchTo(KrMachineState.Drive);
    }

    private void Skip(int part)
    {
        SkipPart(() => IsAt(Case, part), $"part {part + 1}");
        AwaitWork(Case, part + 1);
        See($"{Case} skipped {part + 1}");
        if (Case == Lime) return; // so large a machine has no room there beside all that is to be set
        Check(Mission!.site!.PointOnSite(KrMachineManager.CurrentMachine!.GetPosition()), $"he is on the site after part {part + 1}");
    }

    private void Arrive(KrMachine.MachineID id, string name, bool isBackwards = false)
    {
        SitIn(id);
        SendToSite();
        See($"{Case} {name}");
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Vector3 place = machine.GetPosition();
        Check(Mission!.site!.PointOnSite(place), $"{name}: the machine is inside the fence");
        LookAtSite($"{Case} {name} site", Mission.Transform, new(11, 22, -13 - Mission.site.zLength / 2f));
        KrConditionTerrainBase? ground = Task<KrConditionTerrainBase>();
        if (!ground) return;
        Vector3[] work = [.. ground.markerPoints.Select(ground.Transform.ToWorldPoint)];
        float far = work.Select((corner, i) =>
            KrMath.DistanceToSegment(place.OnMap(), corner.OnMap(), work[(i + 1) % work.Length].OnMap())).Min();
        Vector3 way = (work.Aggregate(Vector3.Add) / work.Length - place) with { Y = 0 };
        float ahead = Vector3.Dot(Vector3.Normalize(way), machine.MainTransform!.Forward);
        Console.WriteLine($"{Case} {name}: {far:0.0} m from the work, {ahead:0.00} ahead");
        Check(!Says(Words, KrText.Hint_toHole), $"{name}: he need not drive on: {Words}");
        Check(far < Near, $"{name}: the work is {far:0} m away");
        Check((isBackwards ? -ahead : ahead) > 0.7f, $"{name}: its tool is towards the work");
    }
}
