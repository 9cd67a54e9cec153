namespace Kr.VisualFx;

/// <summary>A lamp of the vehicle hall, steady or flickering.</summary>
public sealed class KrStaticFlareInstantiater : KrBehaviour
{
    private static readonly FastRandom rnd = new();

    public bool flicker;

    private KrQuellumReference? flare;
    private double nextFlicker;
    private bool on;

    public override void Init()
    {
        flare = KrQuellumPool.Borrow(FlareType.VehicleHallLight);
        if (!flare) return;
        flare.Transform.Position = Transform.Position;
        flare.Enabled = true;
        RegisterForUpdate(KrVisualFxSystem.Instance);
    }

    public override void OnUpdate()
    {
        if (!flicker || Clock.UnscaledNow <= nextFlicker) return;
        nextFlicker = Clock.UnscaledNow + 0.1 + 0.9 * rnd.NextDouble();
        flare!.GlobalBrightness = (on = !on) ? 1 : 0;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!flare) return;
        flare.GlobalBrightness = 1;
        KrQuellumPool.GiveBack(FlareType.VehicleHallLight, flare);
    }
}
