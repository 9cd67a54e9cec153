namespace Kr.Engine;

/// <summary>Finds new places for what layout groups hold, once before each picture and only where something has changed.</summary>
public static class LayoutPass
{
    internal static void Mark(UiRect rect) { }

    /// <summary>Lays out everything at and below an object at once, for code that needs the sizes now.</summary>
    public static void Now(SceneObject thing) => throw new NotImplementedException();
}
