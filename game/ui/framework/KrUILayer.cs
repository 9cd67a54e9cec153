namespace Kr.UI;

/// <summary>Which canvas lies on top of which.</summary>
public enum KrUILayer { World = 0, Hud = 10, Map = 20, VehicleHall = 30, Menu = 40, Legend = 50, Windows = 60, LoadingScreen = 70, Debug = 80 }
