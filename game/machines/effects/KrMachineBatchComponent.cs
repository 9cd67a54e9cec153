using System.Collections;

namespace Kr.MachineSystem;

/// <summary>
/// Draws a machine that nobody drives as one thing at rest. Its parts are still meshes of their own, but nobody asks them in each frame
/// where they are and what they look like, and rams and ropes no longer follow them.
/// </summary>
public sealed class KrMachineBatchComponent : KrMachineComponent
{
    /// <summary>Seconds in which a machine that was left comes to rest: its bodies are still shown between two physics steps.</summary>
    private const float Settles = 0.5f;

    /// <summary>Draws all parts with one call.</summary>
    public PartedMesh? whole;

    /// <summary>Keeps rams and ropes in step with the parts that they hold.</summary>
    public Component? followers;

    private Routine? batching;

    /// <summary>The machine is drawn as it stood when it was batched.</summary>
    public bool IsBatched { get; private set; }

    public override void InitComponent()
    {
        SetBatched(false);
        if (whole) whole.CarriesThings = Array.Exists(machine.machineComponents, CarriesThings);
    }

    private static bool CarriesThings(KrMachineComponent part) =>
        part is KrBulkCargoComponent or KrCargoAreaMobile or KrMachineTransportArea;

    /// <summary>Soon, unless somebody takes the machine again.</summary>
    public void BatchVehicle()
    {
        if (!IsBatched && batching is not { IsDone: false }) batching = StartRoutine(BatchWhenAtRest());
    }

    public void UnBatchVehicle()
    {
        batching?.Stop();
        batching = null;
        SetBatched(false);
    }

    /// <summary>The machine has been placed anew, perhaps in another pose.</summary>
    public void UpdateBounds()
    {
        if (machine.IsActive) return;
        UnBatchVehicle();
        BatchVehicle();
    }

    public override void ResetComponent(ResetObjectType setType) => UpdateBounds();

    public override void OnTransportModeChanged(bool enable) => UpdateBounds();

    private IEnumerator BatchWhenAtRest()
    {
        yield return Wait.RealSeconds(Settles);
        yield return Wait.EndOfFrame;
        SetBatched(true);
    }

    private void SetBatched(bool isBatched)
    {
        IsBatched = isBatched;
        if (followers) followers.Enabled = !isBatched;
        if (!whole) return;
        whole.IsStill = isBatched;
        whole.IsCarried = !isBatched && !machine.IsHelper; // one that follows may fade
        whole.Deck = FindCarrier(machine.Transform.Parent);
        foreach (MeshRenderer part in machine.Object.GetAllInChildren<MeshRenderer>(includeInactive: true))
            if (!part.Carrier) part.Carrier = whole; // otherwise it is part of a machine on the deck
    }

    /// <summary>The looks of the machine to which a place belongs, such as a deck.</summary>
    internal static PartedMesh? FindCarrier(Transform? place)
    {
        KrMachine? carrier = place?.Object.GetInParents<KrMachine>();
        return carrier && carrier.BatchComponent ? carrier.BatchComponent.whole : null;
    }
}
