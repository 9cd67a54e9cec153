namespace Kr.Sound;

/// <summary>Feels for walls round the listener, in one direction each frame: houses send sounds back, and open land doesn't.</summary>
internal sealed class Surroundings
{
    private const int Directions = 16;

    /// <summary>Walls that take this share of the horizon are a street.</summary>
    private const float Street = 0.33f;

    /// <summary>Metres from which on a wall sends nothing back, and within which it does so with all its force.</summary>
    private const float Reach = 60, Near = 30;

    /// <summary>Metres above the ground at which low buildings still stand in the way.</summary>
    private const float Height = 3;

    private readonly float[] distances = new float[Directions];
    private int next;

    public Surroundings() => Array.Fill(distances, Reach);

    /// <param name="ground">Its height below the player's machine: a view from above the roofs hears the street, too.</param>
    public void Feel(float ground)
    {
        Camera? ears = Camera.Main;
        if (!ears) return;
        var (sin, cos) = MathF.SinCos(next * MathF.Tau / Directions);
        Vector3 from = ears.Transform.Position;
        from.Y = MathF.Min(from.Y, ground + Height);
        bool isWall = Physics.Raycast(from, new(sin, 0, cos), out RayHit hit, Reach, KrLayerManager.Mask(KrLayer.Default));
        distances[next] = isWall ? hit.Distance : Reach;
        next = (next + 1) % Directions;
        if (next == 0) Tell();
    }

    private void Tell()
    {
        float all = 0, length = 0;
        for (int i = 0; i < Directions; i++)
        {
            float force = Math.Clamp((Reach - distances[i]) / (Reach - Near), 0, 1);
            all += force;
            length += force * distances[i];
        }
        SoundListener.Walls = all > 0 ? new(Math.Min(1, all / Directions / Street), length / all) : new(0, Reach);
    }
}
