using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>By keys and mouse, the player drives an excavator onto a low loader, secures it, takes it along and drives it off.</summary>
public sealed class RidesOnALowLoader : CargoJourney
{
    private KrMachine tractor = null!;
    private KrMachine trailer = null!;
    private KrMachine digger = null!;

    protected override void Play()
    {
        TakeTheSeat();
        trailer = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.KR_SemiTrailer_LowLoader)!;
        tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
        const SetObjectParams How = SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset;
        trailer.SetObject(On(10, -12), Turn.Euler(0, 90, 0), How, ResetObjectType.ResetDrive);
        tractor.SetObject(On(14, -12), Turn.Euler(0, 90, 0), How, ResetObjectType.ResetDrive);
        SitIn(tractor.data.machineID);
        tractor.GetInChildren<KrMachineCouplingActive>()!.ToggleMachineConnection();
        Pass(1);
        Check(tractor.HasConnectedPassiveCoupling, "the trailer hangs on the tractor");
        Hold(KeyCode.DownArrow, 8);
        Picture("ramps down");

        digger = Take(KrMachine.MachineID.Kobbin_E05_CompactExcavator, Behind(6), 90);
        DriveUp();
        Choose(KrText.attachMachine);
        Check(digger.IsInTransportMode, "the excavator is secured");
        Picture("secured");
        SaveAndLoad();
        Find();
        Check(digger.IsInTransportMode && trailer.OwnTransportArea!.ContainsFixatedMachine(digger), "it is still secured");
        Travel();
        SitIn(digger.data.machineID);
        Choose(KrText.detachMachine);
        Check(!digger.IsInTransportMode, "it is free again");
        Hold(KeyCode.S, 12);
        Picture("off");
        Check(digger.GetPosition().Y < On(0, 0).Y + 0.1f, "it stands on the ground");
    }

    private void Find()
    {
        digger = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.Kobbin_E05_CompactExcavator)!;
        trailer = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.KR_SemiTrailer_LowLoader)!;
        tractor = KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!;
    }

    /// <summary>So many metres behind the trailer's ramps.</summary>
    private Vector3 Behind(float metres) => trailer.MainTransform!.ToWorldPoint(new Vector3(0, 0, -14 - metres)) with { Y = On(0, 0).Y };

    private void DriveUp()
    {
        Press(KeyCode.W);
        Until(() => trailer.MainTransform!.ToLocalPoint(digger.GetPosition()).Z > -8, "it is on the deck", 25);
        Release(KeyCode.W);
        Pass(1);
        Picture("on the deck");
        Check(digger.IsOnTransportArea, "the deck knows of it");
    }

    private void Travel()
    {
        SitIn(tractor.data.machineID);
        Hold(KeyCode.UpArrow, 8);
        Vector3 on = trailer.MainTransform!.ToLocalPoint(digger.GetPosition());
        Vector3 from = digger.GetPosition();
        Hold(KeyCode.W, 4);
        Hold(KeyCode.S, 2);
        Pass(1);
        Picture("travels");
        Check(Vector3.Distance(from, digger.GetPosition()) > 5, "it travels");
        CheckNear(0, Vector3.Distance(on, trailer.MainTransform.ToLocalPoint(digger.GetPosition())), 0.01f,
            "the way that it slid on the deck");
        Hold(KeyCode.DownArrow, 8);
    }
}
