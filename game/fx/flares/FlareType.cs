namespace Kr.VisualFx;

/// <summary>The lights that <see cref="KrQuellumPool"/> keeps.</summary>
public enum FlareType
{
    VehicleHeadLight = 0, VehicleGenericLight = 1, VehicleRotatingLight = 2, TrafficLight = 3, LocationLight = 4,
    VehicleHallLight = 5, StreetLamp = 6, LoaderCraneLight = 7, SpeedTrapFlash = 8, SiteFloodLight = 9,
}
