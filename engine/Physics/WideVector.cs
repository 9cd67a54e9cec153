using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;
using Jitter2.LinearMath;

namespace Kr.Engine;

/// <summary>Eight vectors side by side, one in each lane.</summary>
internal struct WideVector(Vector256<float> x, Vector256<float> y, Vector256<float> z)
{
    public const int Lanes = 8;

    public Vector256<float> X = x, Y = y, Z = z;

    public readonly JVector Get(int lane) => new(X[lane], Y[lane], Z[lane]);

    public void Set(int lane, in JVector value)
    {
        Put(ref X, lane, value.X);
        Put(ref Y, lane, value.Y);
        Put(ref Z, lane, value.Z);
    }

    /// <summary>Changes one lane in memory.</summary>
    public static void Put(ref Vector256<float> lanes, int lane, float value) =>
        Unsafe.Add(ref Unsafe.As<Vector256<float>, float>(ref lanes), lane) = value;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static WideVector operator +(in WideVector a, in WideVector b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static WideVector operator -(in WideVector a, in WideVector b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static WideVector operator *(in WideVector a, Vector256<float> b) => new(a.X * b, a.Y * b, a.Z * b);

    /// <summary>Dot products.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static Vector256<float> operator *(in WideVector a, in WideVector b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;

    /// <summary>Cross products.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static WideVector operator %(in WideVector a, in WideVector b) =>
        new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);
}
