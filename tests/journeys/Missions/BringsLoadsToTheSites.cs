/*
 * Tests where a loaded flatbed ends up when it is sent to a mission's site. SeePart picks the
 * parts whose goods are to be set at a position, and Bring does one round trip for each: off to a
 * jump point, loaded by Fill, to the site, measured, and away again. The same truck serves each
 * trip, so a pallet still on its bed is used again.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>
/// Has a loaded truck brought to each site where a part of a mission wants such a load: a newcomer's flatbed stood across the road, fifty
/// metres from the crane. It stands level and within the crane's reach; where a site has no room, in the street. With --quality=LEVEL it
/// takes pictures.
/// </summary>
public sealed class BringsLoadsToTheSites : SkipsThroughAStage
{
    private const KrMachine.MachineID Flatbed = Ostrin_T66_FlatbedTruck;

    /// <summary>
    /// Least Y of the truck's up vector, the cosine of its tilt: 0.99 allows about 8 degrees.
    /// </summary>
    private const float Upright = 0.99f;

    /// <summary>Metres from its pad that the smallest tower crane reaches.</summary>
    private const float CraneReach = 20;

    public override IEnumerable<string> Cases => [nameof(KrEVOStage.EVO1), nameof(KrEVOStage.EVO2), nameof(KrEVOStage.EVO3)];

    public override bool IsLong => true;

    protected override void Prepare()
    {
        // Unlocked up to the last stage whichever case runs, EVO1 included.
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        GiveMachines(Flatbed);
    }

    protected override void SeePart(string id, int part)
    {
        if (!Mission!.site || Mission.site.IsStreet) return;
        KrConditionDeliverObjects? goods = Task<KrConditionDeliverObjects>();
        if (goods && goods.deliverMethod == KrConditionDeliverObjects.DeliverMethod.Position) Bring($"{id} {part + 1} goods");
    }

    private void Bring(string name)
    {
        KrMachine truck = KrMachineManager.Instance.GetMachine(Flatbed)!;
        KrMachineManager.Instance.SwitchMachine(truck, skipExitCheck: true, skipLoadingscreen: true, null);
        // The truck is first set down at a jump point and given time to settle, so that Fill
        // places the pallet over a bed at rest.
        truck.SetToNextGlobalJumpPoint(Mission!.location!.center, SetObjectParams.ResetStore);
        Pass(2);
        Fill(truck);
        Check(truck.SetToLocation(Mission.location, includeGlobalPoints: true, calcDeliveryCost: false, SetObjectParams.ResetStore,
            instant: false), $"{name}: the truck is brought");
        // The move is not instant, so the position means nothing until loading has ended.
        Until(static () => !KrAdministration.GameLoading, "it is there", 60);
        Pass(2);
        // Standing outside is no failure: it is printed as "in the street", and only the check of
        // the crane's reach is left out.
        bool isInside = Mission.site!.PointOnSite(truck.GetPosition());
        Vector3 at = Mission.Transform.ToLocalPoint(truck.GetPosition());
        Console.WriteLine($"{name}: {(isInside ? "on the site" : "in the street")} at {at.X:0}, {at.Z:0}");
        // The view moves back with the depth of the site: a zLength of 50 gives -13 - 25 = -38.
        if (IsSeen) LookAtSite(name, Mission.site.Transform, new(11, 22, -13 - Mission.site.zLength / 2f));
        Check(truck.MainTransform!.Up.Y > Upright, $"{name}: the truck stands level");
        if (isInside && Mission.hasCraneArea && Mission.craneArea.Location is not null)
            Check(KrUtil.Distance2d(truck.GetPosition(), Mission.craneArea.CenterPoint.position) < CraneReach,
                $"{name}: the tower crane reaches the load");
        // Clears the site again, so the truck does not stand in it while the mission goes on.
        truck.SetToNextGlobalJumpPoint(Mission.location!.center, SetObjectParams.ResetStore);
        Pass(1);
    }

    private static void Fill(KrMachine truck)
    {
        KrCargoAreaMobile? bed = truck.CargoArea;
        // Without a bed, or with cargo already on it, nothing is added.
        if (!bed || bed.HasCargoObjects) return;
        KrCargoManager cargo = KrCargoManager.Instance;
        Vector3 above = bed.Transform.Position + 2 * Vector3.UnitY;
        string piece = cargo.InstantiateCargoObject("Pallet_ConcreteBag_01", above, bed.Transform.Rotation);
        KrCargoManager.CargoRef known = cargo.GetCargoByUID(piece)!;
        // The cargo may be known by its id and yet have no object in the world; one is made then,
        // since connecting needs it.
        if (!known.obj) known.data.InstantiateCargoObject(initRigidbody: true, known);
        Check(bed.CanConnect(known.obj), "the pallet has room on the truck");
        bed.Connect(known.obj);
    }
}
