using System.Numerics;
using System.Runtime.InteropServices;

namespace Kr.Engine;

internal sealed partial class ViewList
{
    private static readonly ShaderValue lights = "_Input";

    private void AddRenderers(in View view)
    {
        foreach (MeshRenderer r in CollectionsMarshal.AsSpan(MeshRenderer.All))
        {
            if (r.IsDrawnWithOthers || r.Mesh is not { } near || r.Material is not { } material) continue;
            if (view.IsShadow ? r.Shadows == ShadowCasting.Off || !material.Family.CastsShadow : r.Shadows == ShadowCasting.ShadowsOnly)
                continue;
            r.Locate(near);
            if (!Sees(view, r.Sphere, r.Object.Layer, r.EndDistance, out float distance)) continue;
            Mesh? mesh = IsFar(view, distance, r.FarDistance) ? r.FarMesh
                : r.CloseMesh && !view.IsShadow && distance < r.CloseDistance * PictureSettings.NearDistance ? r.CloseMesh : near;
            if (!mesh || !material) continue;
            mesh.Measure();
            if (!view.IsShadow) r.IsVisible = true;
            Add(view, mesh, material, material.Family.ReadsValues ? r.Values : null, null, AddInstance(InstanceOf(r)), distance);
            if (mesh.Water is { } water && !view.IsShadow) SeesWater |= IsNear(view, r.Transform.ToWorldPoint(water.Center), water);
        }
    }

    private static bool IsNear(in View view, Vector3 middle, in Bounds water) =>
        Vector3.Distance(middle, view.Eye) < Mirrors + water.Extents.Length();

    internal static Instance InstanceOf(MeshRenderer r)
    {
        // To other shaders, that would be a thing of clear glass.
        bool keepsLeaves = r.IsCarried && r.Material is { Family.Fades: true };
        var instance = new Instance(r.Transform.LocalToWorld, keepsLeaves ? r.Tint with { A = 0 } : r.Tint, r.Dirt, r.ReceivesShadows)
        {
            Shown = r.Carrier && !r.IsDrawnWithOthers ? r.Carrier.Shown : r.Shown,
        };
        if (r.Values is { } values && values.TryGet(lights.Id, out Vector4 lit)) instance.Lights = lit.X;
        return instance;
    }

    private void AddParted(in View view)
    {
        foreach (PartedMesh whole in CollectionsMarshal.AsSpan(PartedMesh.All))
        {
            if (whole.Material is not { } material || whole.Parts.Length == 0) continue;
            if (whole.IsStill)
            {
                AddStill(view, whole, material);
                continue;
            }
            EnsureFound(whole.Parts.Length);
            Span<Instance> parts = found.AsSpan(FoundCount, whole.Parts.Length);
            parts.Clear();   // without size, a part is not seen
            float nearest = float.MaxValue;
            for (int i = 0; i < parts.Length; i++)
            {
                MeshRenderer r = whole.Parts[i];
                if (r.IndexInAll < 0 || r.Mesh is not { } shape) continue;
                if (r.Shadows == (view.IsShadow ? ShadowCasting.Off : ShadowCasting.ShadowsOnly)) continue;
                r.Locate(shape);
                if (!Sees(view, r.Sphere, r.Object.Layer, r.EndDistance, out float distance)) continue;
                if (!view.IsShadow) r.IsVisible = true;
                parts[i] = InstanceOf(r);
                nearest = MathF.Min(nearest, distance);
            }
            Mesh? mesh = IsFar(view, nearest, whole.FarDistance) ? whole.FarMesh : whole.Mesh;
            if (nearest == float.MaxValue || !mesh || !material) continue;
            mesh.Measure();
            Fade(parts, whole);
            Add(view, mesh, material, null, null, FoundCount, nearest, parts.Length);
            FoundCount += parts.Length;
        }
    }

    private void AddStill(in View view, PartedMesh whole, Material material)
    {
        ReadOnlySpan<Instance> parts = whole.LookOnce();
        MeshRenderer main = whole.Parts[0];
        if (main.Shadows == (view.IsShadow ? ShadowCasting.Off : ShadowCasting.ShadowsOnly)) return;
        if (!Sees(view, whole.Sphere, main.Object.Layer, whole.EndDistance, out float distance)) return;
        Mesh? mesh = IsFar(view, distance, whole.FarDistance) ? whole.FarMesh : whole.Mesh;
        if (!mesh) return;
        if (!view.IsShadow) foreach (MeshRenderer part in whole.Parts) part.IsVisible = part.IndexInAll >= 0;
        mesh.Measure();
        EnsureFound(parts.Length);
        parts.CopyTo(found.AsSpan(FoundCount));
        Fade(found.AsSpan(FoundCount, parts.Length), whole);
        Add(view, mesh, material, null, null, FoundCount, distance, parts.Length);
        FoundCount += parts.Length;
    }

    private static void Fade(Span<Instance> parts, PartedMesh whole)
    {
        const float Open = 0.995f; // to the shader: whole, except for the cab before the tool
        float shown = whole.IsCarried && ClearView.Tool.W > 0 ? Open : whole.Shown;
        if (shown != 1) foreach (ref Instance part in parts) part.Shown = shown;
    }

    private void AddCalls(in View view)
    {
        foreach (ref readonly Draw.Call call in Draw.Calls)
        {
            if (view.IsShadow
                ? call.Shadows == ShadowCasting.Off || !call.Material.Family.CastsShadow
                : call.Shadows == ShadowCasting.ShadowsOnly)
                continue;
            bool isForAll = ReferenceEquals(call.OnlyFor, null); // what a destroyed camera was to see is for nobody
            if (!isForAll && !ReferenceEquals(call.OnlyFor, view.Camera) || !call.Mesh || !call.Material) continue;
            call.Mesh.Measure();
            if (!Sees(view, Instance.SphereOf(call.Mesh, call.At), call.Layer, 0, out float distance)) continue;
            Add(view, call.Mesh, call.Material, call.Material.Family.ReadsValues ? call.Values : null, null,
                AddInstance(new Instance(call.At, call.Tint, 1, true)), distance);
        }
    }

    private void AddCopies(in View view)
    {
        // Whole woods round the eye would be fine, and drawn into the little that a draft's shadows cover.
        bool isDraft = PictureSettings.Level == PictureLevel.Draft;
        foreach (MeshCopies group in CollectionsMarshal.AsSpan(MeshCopies.All))
        {
            if (group.Mesh is not { } near || group.Material is not { } material || group.Copies.Length == 0) continue;
            if (view.IsShadow
                ? group.Shadows == ShadowCasting.Off || !material.Family.CastsShadow
                : group.Shadows == ShadowCasting.ShadowsOnly)
                continue;
            Bounds box = group.WorldBounds;
            if (isDraft && view.IsShadow && box.Size.X > 200) continue;
            near.Measure();
            if (near.Radius < 3 * view.SmallestRadius) continue;
            var sphere = new Vector4(box.Center, box.Size.Length() / 2);
            if (!Sees(view, sphere, group.Object.Layer, 0, out _)) continue;
            float distance = group.IsSmall ? Vector3.Distance(view.Eye, box.Center) / view.Zoom : DistanceTo(view, box);
            if (group.EndDistance > 0 && distance > group.EndDistance * PictureSettings.DetailDistance) continue;
            Mesh? mesh = isDraft && group.FarDistance > 0 || IsFar(view, distance, group.FarDistance) ? group.FarMesh : near;
            if (!mesh || !material) continue;
            mesh.Measure();
            int shown = HowMany(group, distance);
            if (isDraft && group.ThinDistance > 0) shown = (shown + 1) / 2;
            if (shown > 0) Add(view, mesh, material, null, group, -1, distance, shown);
        }
    }

    private static int HowMany(MeshCopies group, float distance)
    {
        float thin = group.ThinDistance * PictureSettings.DetailDistance, end = group.EndDistance * PictureSettings.DetailDistance;
        if (thin <= 0 || distance <= thin) return group.Copies.Length;
        float share = end > 0 ? (end - distance) / MathF.Max(end - thin, 0.1f) : thin / distance;
        return (int)MathF.Ceiling(group.Copies.Length * Math.Clamp(share, 0, 1));
    }

    private void AddParticles(in View view)
    {
        foreach (Particles system in CollectionsMarshal.AsSpan(Particles.All))
        {
            if (system.Count == 0) continue;
            Bounds box = system.WorldBounds;
            if (!Sees(view, new(box.Center, box.Size.Length() / 2), system.Object.Layer, system.EndDistance, out float distance)) continue;
            Mesh mesh = system.Mesh ? system.Mesh : Sprites.Square;
            Material material = system.Material ? system.Material : system.Mesh ? Sprites.Solid : Sprites.Puffs;
            if (view.IsShadow && (!material.Family.CastsShadow || distance > 40)) continue;
            mesh.Measure();
            EnsureFound(system.Count);
            system.Show(found.AsSpan(FoundCount, system.Count));
            Add(view, mesh, material, null, null, FoundCount, distance, system.Count);
            FoundCount += system.Count;
        }
    }

    private void AddGlares(in View view)
    {
        if (view.IsShadow || Lamp.All.Count == 0) return;
        foreach (Lamp lamp in CollectionsMarshal.AsSpan(Lamp.All))
        {
            if (lamp.GlareSize <= 0 || lamp.Strength <= 0) continue;
            Vector3 at = lamp.Transform.Position, to = view.Eye - at;
            if (!Sees(view, new(at, lamp.GlareSize), lamp.Object.Layer, 400, out float distance)) continue;
            float facing = lamp.Cone > 90
                ? 1
                : Math.Clamp(0.25f + Vector3.Dot(lamp.Transform.Forward, to) / MathF.Max(to.Length(), 0.1f), 0, 1);
            if (facing <= 0) continue;
            // A little nearer than the lamp, so that its own glass does not cut the glare.
            Matrix4x4 place = Matrix4x4.CreateScale(lamp.GlareSize * (1 + distance * 0.01f));
            place.Translation = at + to * MathF.Min(0.3f, 0.4f / MathF.Max(to.Length(), 0.1f));
            Color c = lamp.Color;
            Add(view, Sprites.Square, Sprites.Glares, null, null,
                AddInstance(new Instance(place, new(c.R, c.G, c.B, facing), 0, false)), distance);
        }
    }

    /// <summary>Whether the coarse mesh will do, as it always does for shadows.</summary>
    private static bool IsFar(in View view, float distance, float limit) =>
        limit > 0 && (view.IsShadow || distance > limit * PictureSettings.NearDistance);

    /// <summary>Gives the distance as an ordinary field of view would have it.</summary>
    private static bool Sees(in View view, Vector4 sphere, int layer, float end, out float distance)
    {
        distance = 0;
        if ((view.LayerMask >> layer & 1) == 0 || sphere.W < view.SmallestRadius) return false;
        var middle = new Vector3(sphere.X, sphere.Y, sphere.Z);
        if (!view.Frustum.Sees(middle, sphere.W)) return false;
        float metres = Vector3.Distance(middle, view.Eye), nearest = metres - sphere.W;
        distance = metres / view.Zoom;
        if (end > 0 && distance > end * PictureSettings.DetailDistance || nearest > view.Far) return false;
        return view.LayerDistances is not { } limits || limits[layer] <= 0 || nearest <= limits[layer];
    }

    private static float DistanceTo(in View view, Bounds box) =>
        Vector3.Distance(view.Eye, Vector3.Clamp(view.Eye, box.Min, box.Max)) / view.Zoom;
}
