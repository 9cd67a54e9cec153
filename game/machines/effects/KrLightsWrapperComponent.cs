namespace Kr.MachineSystem;

/// <summary>A machine's lamps.</summary>
public partial class KrLightsWrapperComponent : KrMachineComponent
{
    private KrVehicleLights lights;

    public bool HasRotatingLights { get; set; }

    public bool LightIsEnabled(KrVehicleLights bits) => lights.Has(bits);

    public void EnableLights(KrVehicleLights bits, bool on) => lights = on ? lights.Add(bits) : lights.Remove(bits);

    public void ToggleHeadLights() => Toggle(KrVehicleLights.MainLights);

    public void ToggleRotatingLights() => Toggle(KrVehicleLights.RotatingLight);

    private void Toggle(KrVehicleLights bits) => EnableLights(bits, !LightIsEnabled(bits));
}
