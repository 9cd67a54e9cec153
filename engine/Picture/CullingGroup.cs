using System.Numerics;

namespace Kr.Engine;

/// <summary>What has changed for one sphere of a <see cref="CullingGroup"/>.</summary>
public readonly record struct CullingGroupEvent(int Index, bool WasVisible, bool IsVisible, int PreviousDistance, int CurrentDistance)
{
    public bool HasBecomeVisible => IsVisible && !WasVisible;

    public bool HasBecomeInvisible => WasVisible && !IsVisible;
}

/// <summary>
/// Watches spheres in the world, and tells when the camera begins or ceases to see one, or when its band of distances changes.
/// </summary>
public sealed class CullingGroup
{
    private bool[] visible = [];
    private int[] bands = [];

    public Camera? Camera { get; set; }

    /// <summary>Middle, and the radius in W.</summary>
    public Vector4[] Spheres
    {
        get;
        set
        {
            field = value;
            visible = new bool[value.Length];
            bands = new int[value.Length];
        }
    } = [];

    /// <summary>
    /// Where the bands end, in metres from the camera to the edge of a sphere. What lies beyond the last is in a band of its own.
    /// </summary>
    public float[] BandEnds { get; set; } = [];

    public Action<CullingGroupEvent>? Changed { get; set; }

    public bool IsVisible(int index) => visible[index];

    /// <summary>To be called once a frame.</summary>
    public void Update()
    {
        if (!Camera) return;
        Vector3 eye = Camera.Transform.Position;
        Frustum seen = Camera.Frustum;
        for (int i = 0; i < Spheres.Length; i++)
        {
            Vector4 sphere = Spheres[i];
            var middle = new Vector3(sphere.X, sphere.Y, sphere.Z);
            bool isVisible = seen.Sees(middle, sphere.W);
            int band = BandOf(Vector3.Distance(eye, middle) - sphere.W);
            if (isVisible == visible[i] && band == bands[i]) continue;
            var change = new CullingGroupEvent(i, visible[i], isVisible, bands[i], band);
            visible[i] = isVisible;
            bands[i] = band;
            Changed?.Invoke(change);
        }
    }

    private int BandOf(float distance)
    {
        int band = 0;
        while (band < BandEnds.Length && distance >= BandEnds[band]) band++;
        return band;
    }
}
