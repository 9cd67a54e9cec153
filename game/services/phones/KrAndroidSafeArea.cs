namespace Kr;

/// <summary>The part of a phone's screen that nothing covers, in its own pixels.</summary>
public static class KrAndroidSafeArea
{
    public readonly record struct Cutout(int top, int bottom, int left, int right);

    public static Cutout GetCutoutInfo() => NativeBridge.Phone.Cutout;

    public static Area GetSafeArea(int nativeWidth, int nativeHeight)
    {
        Cutout covered = GetCutoutInfo();
        return new(covered.left, covered.top, nativeWidth - covered.left - covered.right, nativeHeight - covered.top - covered.bottom);
    }
}
