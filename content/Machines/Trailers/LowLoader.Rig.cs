namespace Kr.Content.Machines;

// How low loaders are towed and let down their ramps. Their kingpin is the origin. Masses and forces are those of one of 12 tonnes.
internal abstract partial class LowLoader
{
    private const float UsualTonnes = 12;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.MachineTransporter;

    public override KrMachineType Type => KrMachineType.Trailer;

    public override Int3 GoodsBed => new(2, 3, 6);

    internal override SceneObject BuildTemplate()
    {
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 11);
        AddRamp(rig, "RampLeft", 10);
        AddRamp(rig, "RampRight", 11);
        chassis.AddTowedWheels([.. axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", 50, 0.06f, 400))]);
        rig.AddKingpin(chassis);
        rig.AddTransportDeck(20, tonnes: 50);
        rig.AddCargoArea(21, GoodsBed, KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis);
    }

    /// <param name="lowest">Degrees below the deck's line at which it lies on the ground.</param>
    /// <param name="tonnes">A light one gives way below a heavy machine.</param>
    internal static void AddRamp(Rigging rig, string name, uint uid, float lowest = 15.5f, float tonnes = 0.5f)
    {
        rig.AddBody(name, KrLayer.M_Comp, tonnes);
        rig.Tips(name, uid, -82, lowest, part =>
        {
            part.LiftAtRear();
            part.machineState = KrMachineState.Drive;
            part.couplingState = KrCouplingState.Passive;
            part.flipInput = true; // it lies behind its hinge: tipping it up lowers its end
            part.maxSpeed = 0.3f;
            // It may press on the ground, but not lift the trailer, and comes up from there again.
            part.ignoreBlocking = true;
            part.velocityMaximumForce = 40;
        });
    }
}
