/*
 * Tests one ray against up to four triangles at once, one to each vector lane. The constructor
 * splits corner triples into a first corner and two edges, stored by component; AreMet then solves
 * for the crossing in all lanes together and folds them into one answer.
 */
using System.Runtime.Intrinsics;

namespace Kr.Content.Modelling;

/// <summary>Up to four triangles, each by its first corner and the ways to the others.</summary>
internal readonly struct FourTriangles
{
    public const int Most = 4;

    /// <summary>A ray along a triangle doesn't meet it, nor does one that begins on it.</summary>
    private const float LeastDeterminant = 1e-9f, LeastDistance = 0.001f;

    /// <summary>
    /// Lane i of each vector belongs to triangle i. Unfilled lanes stay zero, so their determinant
    /// is 0 and AreMet rejects them.
    /// </summary>
    private readonly Vector128<float> x, y, z, abX, abY, abZ, acX, acY, acZ;

    public FourTriangles(ReadOnlySpan<Vector3> corners)
    {
        // Seven corners give two triangles and the last is ignored; a fifth triangle makes
        // WithElement throw.
        for (int i = 0; i < corners.Length / 3; i++)
        {
            Vector3 a = corners[3 * i], ab = corners[3 * i + 1] - a, ac = corners[3 * i + 2] - a;
            x = x.WithElement(i, a.X);
            y = y.WithElement(i, a.Y);
            z = z.WithElement(i, a.Z);
            abX = abX.WithElement(i, ab.X);
            abY = abY.WithElement(i, ab.Y);
            abZ = abZ.WithElement(i, ab.Z);
            acX = acX.WithElement(i, ac.X);
            acY = acY.WithElement(i, ac.Y);
            acZ = acZ.WithElement(i, ac.Z);
        }
    }

    /// <summary>Whether the ray meets any of them, from either side.</summary>
    public bool AreMet(in ShortRay ray)
    {
        Vector128<float> pX = ray.DirectionY * acZ - ray.DirectionZ * acY;
        Vector128<float> pY = ray.DirectionZ * acX - ray.DirectionX * acZ;
        Vector128<float> pZ = ray.DirectionX * acY - ray.DirectionY * acX;
        // A zero determinant doesn't throw here: f becomes infinite or NaN in that lane, and the
        // mask below drops it.
        Vector128<float> determinant = abX * pX + abY * pY + abZ * pZ, f = Vector128<float>.One / determinant;
        Vector128<float> sX = ray.X - x, sY = ray.Y - y, sZ = ray.Z - z;
        Vector128<float> u = f * (sX * pX + sY * pY + sZ * pZ);
        Vector128<float> qX = sY * abZ - sZ * abY, qY = sZ * abX - sX * abZ, qZ = sX * abY - sY * abX;
        Vector128<float> v = f * (ray.DirectionX * qX + ray.DirectionY * qY + ray.DirectionZ * qZ);
        Vector128<float> distance = f * (acX * qX + acY * qY + acZ * qZ);
        // Abs admits both sides. u = 0.7 and v = 0.6 pass singly, but their sum 1.3 lies beyond
        // the edge opposite the first corner.
        Vector128<float> met = Vector128.GreaterThanOrEqual(Vector128.Abs(determinant), Vector128.Create(LeastDeterminant))
            & Vector128.GreaterThanOrEqual(u, Vector128<float>.Zero) & Vector128.GreaterThanOrEqual(v, Vector128<float>.Zero)
            & Vector128.LessThanOrEqual(u + v, Vector128<float>.One)
            & Vector128.GreaterThan(distance, Vector128.Create(LeastDistance)) & Vector128.LessThan(distance, ray.Reach);
        return met.ExtractMostSignificantBits() != 0;
    }
}
