namespace Kr.UI;

/// <summary>The events that a button can raise.</summary>
[Flags]
public enum UIEvents { None = 0, Click = 1, Down = 2, Up = 4, Enter = 8, Exit = 16, LongPress = 32 }
