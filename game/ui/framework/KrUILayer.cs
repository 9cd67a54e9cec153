namespace Kr.UI;

/// <summary>The drawing order of the canvases: higher ones cover lower ones.</summary>
public enum KrUILayer { World = 0, Hud = 10, Map = 20, VehicleHall = 30, Menu = 40, Legend = 50, Windows = 60,
    LoadingScreen = 70, Debug = 80 }
