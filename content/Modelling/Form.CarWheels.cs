namespace Kr.Content.Modelling;

public sealed partial class Form
{
    /// <summary>A car's wheel with spokes, its hub looking towards +z (or -z on the left).</summary>
    /// <param name="rim">The share of the radius that is rim.</param>
    public Form CarWheel(double radius, double width, Finish alloy, int spokes, double rim = 0.66, bool left = false) =>
        Within(System.Numerics.Matrix4x4.CreateScale(1, 1, left ? -1 : 1), () =>
        {
            double face = width / 2, hub = radius * rim;
            RoadTyre(-face, face, radius, hub);
            Use(alloy).Lathe((0, 0, face), (0, 0, face + 1), 30, (-0.03, hub), (0.004, hub + 0.010), (0.008, hub), (0, hub * 0.94),
                (-0.10, hub * 0.90), (-width + 0.02, hub * 0.88));
            Use(Paints.TrackSteel).Cylinder((0, 0, -0.02), (0, 0, 0.01), hub * 0.74, 24, 0.004);   // brake disc
            Use(alloy).Cylinder((0, 0, 0), (0, 0, face - 0.015), hub * 0.24, 18, 0.012);
            for (int i = 0; i < spokes; i++)
                At((0, 0, 0), () => Side(face - 0.055, face - 0.012, 0.010, (hub * 0.14, -hub * 0.11), (hub * 0.96, -hub * 0.07),
                    (hub * 0.96, hub * 0.07), (hub * 0.14, hub * 0.11)), pitch: i * 360.0 / spokes);
            BoltRing(hub * 0.16, 5, face - 0.03, face - 0.005, 0.010);
        });
}
