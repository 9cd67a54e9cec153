namespace Kr.Content.Machines;

/// <summary>Trucks that mix concrete on their way and pour it over a chute.</summary>
internal abstract class MixerTruck : WorkTruck
{
    protected abstract MixerBody Body { get; }

    /// <summary>Cubic metres.</summary>
    protected abstract float Volume { get; }

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.ConcreteMixer;

    /// <summary>The chute and what lies below it belong into the picture.</summary>
    protected override double MiddleOfView => 0.62;

    protected override float RoundView => 11.5f;

    /// <summary>Past the hopper, down at the end of the chute.</summary>
    protected override (Point Eye, Point At) ToolView => ((Design.FrameEnd + 0.8, 4.4, -4.4), (Design.FrameEnd - 1.7, -0.5, 0.3));

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.2);
        Body.Build(model, chassis);
    }

    protected override void RigBody(Rigging rig) => Body.Rig(rig, 40, Volume);
}
