namespace Kr.VisualFx;

/// <summary>A lamp of the garage, steady or flickering.</summary>
public sealed class KrStaticFlareInstantiater : KrBehaviour
{
    private static readonly FastRandom rnd = new();

    public bool flicker;

    private KrQuellumReference? flareRef;
    private float maxBrightness = 1;
    private double nextFlicker;
    private bool on;

    public override void Init()
    {
        flareRef = KrQuellumPool.Borrow(FlareType.VehicleHallLight);
        if (!flareRef) return;
        flareRef.Transform.SetPose(Transform.Position, Transform.Rotation);
        flareRef.UpdatePosition();
        flareRef.Enabled = true;
        maxBrightness = flareRef.GlobalBrightness;
        RegisterForUpdate(KrVisualFxSystem.Instance);
    }

    public override void OnUpdate()
    {
        if (!flareRef) return;
        flareRef.OnFixedUpdateOcclusion();
        if (!flicker || Clock.UnscaledNow <= nextFlicker) return;
        nextFlicker = Clock.UnscaledNow + 0.1 + 0.9 * rnd.NextDouble();
        on = !on;
        flareRef.GlobalBrightness = on ? maxBrightness : 0;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!flareRef) return;
        flareRef.GlobalBrightness = maxBrightness;
        KrQuellumPool.GiveBack(FlareType.VehicleHallLight, flareRef);
    }
}
