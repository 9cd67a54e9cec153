namespace Kr.Sound;

/// <summary>Menus that have music of their own.</summary>
public enum MenuTrackType { INGAME = 0, TRADER_VEHICLES = 1, TRADER_STEELFACTORY = 2 }
