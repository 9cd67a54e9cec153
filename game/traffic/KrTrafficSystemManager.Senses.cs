using Kr.Sound;
using Kr.VisualFx;

namespace Kr.TrafficSystem;

// What the player sees and hears of cars and traffic lights, and what the drivers see of the player.
public sealed partial class KrTrafficSystemManager
{
    /// <summary>Cars whose drivers look at the road in one physics step.</summary>
    private const int Looks = 3;

    private const float LampsSeenFrom = 170, LightsSeenFrom = 200;

    /// <summary>A car is heard while the square of its distance is below this share of that where its sound ends.</summary>
    private const float Heard = 0.7f;

    private const float VolumeAhead = 1, VolumeBehind = 0.5f;

    private readonly List<TrafficLight> shownLights = [];
    private int nextLook, nextLight;
    private bool areFrontLightsOn;

    internal static bool IsNight =>
        KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Night;

    /// <summary>Called at dusk and at dawn.</summary>
    public static void SetAllVehicleFrontLights(bool on)
    {
        if (!Instance) return;
        Instance.areFrontLightsOn = on;
        foreach (TrafficSystemVehicle vehicle in Instance.vehicles) vehicle.SwitchFrontLights(on);
    }

    private void LookAhead()
    {
        for (int i = 0; i < Looks && vehicles.Count > 0; i++)
        {
            nextLook = (nextLook + 1) % vehicles.Count;
            vehicles[nextLook].LookAhead();
        }
    }

    private static void UpdateSound(TrafficSystemVehicle vehicle)
    {
        if (!KrSoundManager.Instance) return;
        Vector3 way = vehicle.Transform.Position - KrCameraManager.CameraPositionBuffered;
        vehicle.m_Sound.Enable(way.LengthSquared() < Heard * KrSoundManager.Instance.npcVehicleRolloffDistanceSquared);
        vehicle.m_Sound.CameraDotFactor = Vector3.Dot(way, KrCameraManager.CameraForwardBuffered) > 0 ? VolumeAhead : VolumeBehind;
    }

    /// <summary>Looks at one light in each frame whether it is near enough to burn; those that are change at once.</summary>
    private void ShowNextLight()
    {
        TrafficLight[] lights = RoadNetwork.Lights;
        if (lights.Length == 0) return;
        nextLight = (nextLight + 1) % lights.Length;
        TrafficLight light = lights[nextLight];
        bool isNear = KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, light.Line.position, LightsSeenFrom);
        if (isNear) shownLights.AddIfNotContained(light);
        else if (shownLights.Remove(light)) light.PutOut();
        foreach (TrafficLight near in shownLights) near.Show();
    }
}
