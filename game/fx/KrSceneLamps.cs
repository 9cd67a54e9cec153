using Kr.MachineSystem;

namespace Kr.VisualFx;

/// <summary>
/// Lamps of something that stands in no tile, such as those of the proving ground or of what a mission has built. They burn from dusk to
/// dawn. Their places are seen from the thing, which may be put elsewhere before it starts.
/// </summary>
public sealed class KrSceneLamps : Component
{
    internal static readonly List<KrSceneLamps> All = [];

    public readonly List<KrStreetLampData> lamps = [];

    /// <summary>Renderers whose lamp glass lights up.</summary>
    public readonly List<MeshRenderer> glasses = [];

    private KrVehicleLightsImplementation? glow;
    private bool isStarted;

    internal void Glow(bool on) => (glow ??= new(glasses)).SwitchLight(KrVehicleLights.MainLights, on);

    protected override void OnStart()
    {
        isStarted = true;
        Register();
    }

    protected override void OnEnable()
    {
        if (isStarted) Register();
    }

    private void Register()
    {
        All.Add(this);
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.AddSceneLamps(this);
    }

    protected override void OnDisable()
    {
        if (!All.Remove(this)) return;
        Glow(false);
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.RemoveSceneLamps(this);
    }
}
