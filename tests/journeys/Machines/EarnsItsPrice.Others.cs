using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Journeys;

// What doesn't drive by itself: trailers are towed, and tower cranes stand where they are put.
public sealed partial class EarnsItsPrice
{
    private const KrMachine.MachineID Tractor = KrMachine.MachineID.DROVIK_VX_Tractor_D8;

    /// <summary>km/h that every trailer can be towed at before the road ends.</summary>
    private const float TowingSpeed = 40;

    private void PlayTrailer()
    {
        KrMachine trailer = Fleet.GetMachine(Id)!;
        if (!Fleet.GetMachine(Tractor)) Spawn(Tractor, Yard.Middle + new Vector3(62, 0.1f, 12), heading: 20);
        machine = SitIn(Tractor);
        Couple(trailer);
        StandStill(trailer);
        Drive(TowingSpeed);
        TurnRound(new(12, 0.05f, -13), 90);
        MoveParts(trailer);
        Prove();
        machine = trailer;
    }

    /// <summary>The trailer stands before its tractor backs up to it.</summary>
    private void Couple(KrMachine trailer)
    {
        Place(road + new Vector3(26, 0, 0), 90);
        Vector3 plate = machine.GetInChildren<KrMachineCouplingActive>()!.Transform.Position with { Y = road.Y };
        trailer.SetObject(plate - new Vector3(0.4f, 0, 0), Turn.Euler(0, 90, 0), SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset,
            ResetObjectType.ResetDrive);
        Pass(1.5f);
        RingMenu.Choose(Function.Machine_ConnectCoupling, Step);
        Check(machine.HasConnectedPassiveCoupling, "the trailer hangs on its tractor");
        Pass(2);
        PictureOf(trailer, "2 front", new(9, 4, 8), new(0, 1.2f, -4));
        PictureOf(trailer, "3 rear", new(-9, 4, -19), new(0, 1.2f, -6));
    }

    private void PlayCrane()
    {
        machine = SitIn(Id);
        StandStill(machine);
        MoveParts(machine);
        Prove();
    }
}
