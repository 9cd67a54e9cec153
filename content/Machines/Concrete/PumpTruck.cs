namespace Kr.Content.Machines;

/// <summary>Trucks that mix concrete and pump it through a boom, standing on four legs.</summary>
internal abstract class PumpTruck : WorkTruck
{
    protected abstract MixerBody Body { get; }

    protected abstract PumpBoom Boom { get; }

    /// <summary>Cubic metres in the drum.</summary>
    protected abstract float Volume { get; }

    /// <summary>The turret's axis behind the cab.</summary>
    protected virtual double TurretAt => -1.02;

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.ConcretePump;

    protected override float RoundView => 12;

    // The heavier the boom, the less a full drum adds to it.
    protected override float Sag => 0.002f * Row.Tonnes;

    protected override void AddBody(Model model, Part chassis)
    {
        Body.Build(model, chassis);
        Boom.Build(model, chassis, TurretAt, Design.Axles[^1] - 0.92);
    }

    protected override void RigBody(Rigging rig)
    {
        KrConcreteGathererComponent drum = MixerBody.AddHolder(rig, 60, Volume);
        Boom.Rig(rig, 10, drum);
        MixerBody.AddFlap(rig, 61, drum);
    }

    protected override KrTransformChain[] ReachOf(Rigging rig) => Boom.ReachOf(rig);

    protected override void SetMachine(KrVehicle machine)
    {
        machine.hasStabilizer = true;
        machine.checkAreaAbove = true;
    }
}
