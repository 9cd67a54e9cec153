using Kr.Shading;

namespace Kr.MachineSystem;

/// <summary>Which lamps of a vehicle are on: their glass glows by itself, and a listener can see to the rest.</summary>
public sealed class KrVehicleLightsImplementation
{
    // A glass belongs to a group by its number, and burns while the number divides the value that its renderer gets.
    private static readonly (KrVehicleLights Group, int Number)[] numbers =
    [
        (KrVehicleLights.MainLights, 2), (KrVehicleLights.BrakeLights, 3), (KrVehicleLights.BackupLights, 5), (KrVehicleLights.FullBeam, 7),
        (KrVehicleLights.IndicatorLeft, 11), (KrVehicleLights.IndicatorRight, 17), (KrVehicleLights.RotatingLight, 19),
        (KrVehicleLights.Special1, 23), (KrVehicleLights.Special2, 29),
    ];

    private readonly ShaderValues block = new();
    private readonly Action<KrVehicleLights>? flareCallback;

    public KrVehicleLightsImplementation(IEnumerable<MeshRenderer> renderers, Action<KrVehicleLights>? listener = null)
    {
        flareCallback = listener;
        foreach (MeshRenderer renderer in renderers) renderer.Values = block;
        UpdateLights();
    }

    public KrVehicleLights LightState { get; private set; }

    public static int CalculateLightInput(KrVehicleLights lights)
    {
        int product = 1;
        foreach (var (group, number) in numbers)
            if ((lights & group) != 0) product *= number;
        return product;
    }

    public bool IsEnabled(KrVehicleLights bits) => (LightState & bits) == bits;

    public void SwitchLight(KrVehicleLights bits, bool on)
    {
        KrVehicleLights lights = on ? LightState | bits : LightState & ~bits;
        if (lights == LightState) return;
        SetLight(lights);
        flareCallback?.Invoke(lights);
    }

    /// <summary>Does not tell the listener.</summary>
    public void SetLight(KrVehicleLights lights)
    {
        if (lights == LightState) return;
        LightState = lights;
        UpdateLights();
    }

    private void UpdateLights() => block.Set(KrShaderIdCache._Input, CalculateLightInput(LightState));
}
