/*
 * Passes contacts on to the towing half: a collider whose own object carries a
 * KrMachineCouplingPassive is reported to correspondingCoupling when it enters and withdrawn when
 * it leaves, and without a correspondingCoupling nothing happens.
 */
namespace Kr.MachineSystem;

/// <summary>Notices trailers within reach of a machine's coupling.</summary>
public partial class KrMachineCouplingTrigger : KrMachineComponent, ITriggerEnter, ITriggerExit
{
    public KrMachineCouplingActive? correspondingCoupling;

    public override void InitComponent() => Object.Layer = (int)KrLayer.Coupling;

    public void OnTriggerEnter(Collider other)
    {
        if (correspondingCoupling && other.Object.Get<KrMachineCouplingPassive>() is { } trailer)
            correspondingCoupling.SetTriggeredCoupling(trailer);
    }

    public void OnTriggerExit(Collider other)
    {
        if (correspondingCoupling && other.Object.Get<KrMachineCouplingPassive>() is { } trailer)
            correspondingCoupling.RemovedTriggeredCoupling(trailer);
    }
}
