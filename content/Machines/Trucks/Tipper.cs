using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Trucks with a bed that tips to the rear: a <see cref="TippingBody"/> whose sides stay up, or a <see cref="TubBody"/>.</summary>
internal abstract class Tipper : WorkTruck
{
    private const float TippingAngle = 46;

    /// <summary>Cubic metres of loose material.</summary>
    protected abstract float Volume { get; }

    protected override void RigBody(Rigging rig)
    {
        rig.AddBody("Bed", KrLayer.M_Comp, 1.6f);
        foreach (string side in new[] { "BedSideLeft", "BedSideRight" })
            if (rig.Model.Find(side)) rig.AddColliders(rig[side], KrLayer.M_Comp);
        KrMovementComponent bed = rig.Tips("Bed", 40, 0, TippingAngle, part =>
        {
            part.LiftWhileDriving();
            part.machineState = KrMachineState.Drive;
            part.maxSpeed = 0.2f;
        });
        rig.Carries("Bed", 41, Volume);
        rig.HangTailgate(bed, TippingAngle);
        if (rig.Model.Find("ScissorsLower")) rig.JoinScissors(bed);
    }
}
