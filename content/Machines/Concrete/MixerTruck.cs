using Kr.Content.Modelling;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>Trucks that mix concrete on their way and pour it over a chute.</summary>
internal abstract class MixerTruck : WorkTruck
{
    protected abstract MixerBody Body { get; }

    /// <summary>Cubic metres.</summary>
    protected abstract float Volume { get; }

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.ConcreteMixer;

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.2);
        Body.Build(model, chassis);
    }

    protected override void RigBody(Rigging rig) => Body.Rig(rig, 40, Volume);
}
