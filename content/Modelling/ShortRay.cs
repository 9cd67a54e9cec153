using System.Runtime.Intrinsics;

namespace Kr.Content.Modelling;

/// <summary>Each number of a ray four times, to be compared with four things at once.</summary>
internal readonly struct ShortRay(Vector3 from, Vector3 direction, float reach)
{
    /// <summary>Stands for 0 in a direction: dividing by it gives no infinity.</summary>
    private const float AlmostNothing = 1e-30f;

    public readonly Vector128<float> X = Vector128.Create(from.X);
    public readonly Vector128<float> Y = Vector128.Create(from.Y);
    public readonly Vector128<float> Z = Vector128.Create(from.Z);
    public readonly Vector128<float> DirectionX = Vector128.Create(direction.X);
    public readonly Vector128<float> DirectionY = Vector128.Create(direction.Y);
    public readonly Vector128<float> DirectionZ = Vector128.Create(direction.Z);
    public readonly Vector128<float> InverseX = Inverse(direction.X);
    public readonly Vector128<float> InverseY = Inverse(direction.Y);
    public readonly Vector128<float> InverseZ = Inverse(direction.Z);
    public readonly Vector128<float> Reach = Vector128.Create(reach);

    private static Vector128<float> Inverse(float way) => Vector128.Create(1 / (way == 0 ? AlmostNothing : way));
}
