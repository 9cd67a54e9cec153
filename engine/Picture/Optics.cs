using System.Numerics;

namespace Kr.Engine;

/// <summary>Matrices from camera space (x right, y up, z forward) to clip space with z from -w to w.</summary>
internal static class Optics
{
    public static Matrix4x4 Perspective(float degrees, float aspect, float near, float far)
    {
        float y = 1 / MathF.Tan(degrees * MathF.PI / 360);
        return new(y / aspect, 0, 0, 0, 0, y, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0);
    }

    public static Matrix4x4 Box(float halfWidth, float halfHeight, float near, float far) =>
        new(1 / halfWidth, 0, 0, 0, 0, 1 / halfHeight, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1);

    /// <summary>World to camera space from an eye along a direction.</summary>
    public static Matrix4x4 Look(Vector3 eye, Vector3 direction)
    {
        Quaternion rotation = Turn.Look(direction);
        return Matrix4x4.CreateTranslation(-eye) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(rotation));
    }
}
