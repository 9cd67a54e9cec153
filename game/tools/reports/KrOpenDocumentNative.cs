namespace Kr;

/// <summary>Opens documents with the device's viewer. A desktop has none that the game may start.</summary>
public static class KrOpenDocumentNative
{
    public static void OpenDocument(string path) { }
}
