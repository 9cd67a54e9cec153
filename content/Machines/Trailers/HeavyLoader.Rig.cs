namespace Kr.Content.Machines;

// How heavy loaders are towed, and follow their tractor round bends. Their kingpin is the origin. Masses and forces are those of one of
// 22 tonnes.
internal abstract partial class HeavyLoader
{
    private const float UsualTonnes = 22, HeaviestRider = 100;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.MachineTransporter;

    public override KrMachineType Type => KrMachineType.Trailer;

    public override Int3 GoodsBed => new(3, 3, 14);

    internal override SceneObject BuildTemplate()
    {
        const KrMachineCategoryRank Ranks = KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3
            | KrMachineCategoryRank.Rank4;
        var rig = new Rigging(this, 1, UsualTonnes);
        SceneObject chassis = rig["Chassis"];
        rig.AddBody("Chassis", KrLayer.M_Body, 18.6f);
        LowLoader.AddRamp(rig, "RampLeft", 10, lowest: 20, tonnes: 1.5f);
        LowLoader.AddRamp(rig, "RampRight", 11, lowest: 20, tonnes: 1.5f);
        AddWheels(rig, chassis);
        rig.AddKingpin(chassis);
        rig.AddTransportDeck(20, HeaviestRider);
        rig.AddCargoArea(21, GoodsBed, Ranks);
        return rig.Finish<KrTrailer>(KrMachineDriveType.Wheel, chassis);
    }

    /// <summary>All axles steer by the angle at which the tractor stands.</summary>
    private static void AddWheels(Rigging rig, SceneObject chassis)
    {
        KrAxle[] all = [.. axles.Select((_, i) => rig.AddAxle($"Wheel*{i + 1}", 28, 0.06f, 400))];
        foreach (KrAxle axle in all) axle.isSteered = true;
        chassis.AddTowedWheels(all).maxSteerAngle = 32;
        KrRemoteMachineInput remote = chassis.Get<KrRemoteMachineInput>()!;
        remote.enableAutoSteer = true;
        remote.autoSteerThreshold = 2;
    }
}
