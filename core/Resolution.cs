using System.Runtime.InteropServices;

namespace Kr;

/// <summary>A mode of a screen: pixels, and pictures a second.</summary>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Resolution(int width, int height, int refreshRate);
