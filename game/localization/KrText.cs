namespace Kr.Localization;

/// <summary>The texts of the game.</summary>
public enum KrText { Undefined = 0, placeholder = 3359 }
