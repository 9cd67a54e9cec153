namespace Kr.Content.Machines;

// How tipping semitrailers are towed and emptied. Their kingpin is the origin. Masses and forces are those of one of 6.2 tonnes.
internal abstract partial class HalfpipeTrailer
{
    private const float UsualTonnes = 6.2f;

    /// <summary>As far as the ram's stages reach.</summary>
    private const float TippingAngle = 45;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Dumper;

    public override KrMachineType Type => KrMachineType.Trailer;

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 3.6f);
        rig.AddBody("Body", KrLayer.M_Comp, 2.6f);
        KrMovementComponent bed = rig.Tips("Body", 10, 0, TippingAngle, part =>
        {
            part.LiftAtRear();
            part.machineState = KrMachineState.Drive;
            part.couplingState = KrCouplingState.Passive;
            part.maxSpeed = 0.12f;
        });
        rig.Carries("Body", 11, Design.Bed);
        rig.HangTailgate(bed, TippingAngle);
        chassis.AddTowedWheels([.. Axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", 84f / Axles.Length, antiRoll: 400))]);
        rig.AddKingpin(chassis);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis);
    }
}
