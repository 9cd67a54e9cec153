/*
 * Gives a piece of cargo its concrete parts, if its template has them. FindConcreteParts looks
 * them up among the children and prepares them, and the other members then work on what it found.
 * Pieces without such parts report a fill state of 0 and ignore attempts to set one.
 */
using Kr.MachineSystem;
using Kr.UI;

namespace Kr;

// Buckets hold concrete, and a crane that carries one can pour it.
public sealed partial class KrCargoObject
{
    [AliveOrNull] public KrConcretePouringComponent? ConcretePouringComponent { get => field.OrNull(); private set; }

    [AliveOrNull] public KrConcreteGathererComponent? ConcreteGathererComponent { get => field.OrNull(); private set; }

    /// <summary>Shows how full the bucket is.</summary>
    [AliveOrNull] public KrFillPlaneComponent? FillPlaneComponent { get => field.OrNull(); private set; }

    public bool HasConcretePouring => ConcretePouringComponent;

    public bool HasConcreteGatherer => ConcreteGathererComponent;

    [Unused] public bool HasFillStateComponent => FillPlaneComponent;

    private void FindConcreteParts()
    {
        ConcretePouringComponent = GetInChildren<KrConcretePouringComponent>(includeInactive: true);
        ConcreteGathererComponent = GetInChildren<KrConcreteGathererComponent>(includeInactive: true);
        FillPlaneComponent = GetInChildren<KrFillPlaneComponent>(includeInactive: true);
        if (ConcreteGathererComponent) ConcreteGathererComponent.CargoInit();
        if (!FillPlaneComponent) return;
        FillPlaneComponent.InitComponent();
        // Reached only with a fill plane, so other pieces cost no late update on its account.
        RegisterForLateUpdate(KrCargoManager.Instance);
    }

    public override void OnLateUpdate()
    {
        if (FillPlaneComponent) FillPlaneComponent.UpdateComponent();
    }

    /// <summary>The concrete in a bucket, 0 to 1.</summary>
    public float GetFillstate() => ConcreteGathererComponent ? ConcreteGathererComponent.FillState : 0;

    /// <summary>
    /// The value is passed on as it is, without a check that it lies between 0 and 1.
    /// </summary>
    public void SetFillstate(float fillState)
    {
        if (ConcreteGathererComponent) ConcreteGathererComponent.FillState = fillState;
    }

    private void LeaveHUD()
    {
        // Only a gatherer is taken off the display; for other pieces this does nothing.
        if (ConcreteGathererComponent) KrUIManager.UnregisterFillState(ConcreteGathererComponent);
    }
}
