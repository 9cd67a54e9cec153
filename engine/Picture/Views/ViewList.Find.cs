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
            if (r.Mesh is not { } near || r.Material is not { } material) continue;
            if (view.IsShadow ? r.Shadows == ShadowCasting.Off || !material.Family.CastsShadow : r.Shadows == ShadowCasting.ShadowsOnly) continue;
            r.Locate(near);
            if (!Sees(view, r.Sphere, r.Object.Layer, r.EndDistance, out float distance)) continue;
            Mesh? mesh = IsFar(distance, r.FarDistance) ? r.FarMesh : near;
            if (!mesh || !material) continue;
            mesh.Measure();
            if (!view.IsShadow) r.IsVisible = true;
            var instance = new Instance(r.Transform.LocalToWorld, r.Tint, r.Dirt, r.ReceivesShadows);
            if (r.Values is { } values && values.TryGet(lights.Id, out Vector4 lit)) instance.Lights = lit.X;
            Add(view, mesh, material, material.Family.ReadsValues ? r.Values : null, null, AddInstance(instance), distance);
        }
    }

    private void AddCalls(in View view)
    {
        foreach (ref readonly Draw.Call call in Draw.Calls)
        {
            if (view.IsShadow ? call.Shadows == ShadowCasting.Off || !call.Material.Family.CastsShadow : call.Shadows == ShadowCasting.ShadowsOnly)
                continue;
            if (call.OnlyFor is not null && !ReferenceEquals(call.OnlyFor, view.Camera) || !call.Mesh || !call.Material) continue;
            call.Mesh.Measure();
            if (!Sees(view, Instance.SphereOf(call.Mesh, call.At), call.Layer, 0, out float distance)) continue;
            Add(view, call.Mesh, call.Material, call.Material.Family.ReadsValues ? call.Values : null, null, AddInstance(new Instance(call.At, call.Tint, 1, true)), distance);
        }
    }

    private void AddCopies(in View view)
    {
        foreach (MeshCopies group in CollectionsMarshal.AsSpan(MeshCopies.All))
        {
            if (group.Mesh is not { } near || group.Material is not { } material || group.Copies.Length == 0) continue;
            if (view.IsShadow ? group.Shadows == ShadowCasting.Off || !material.Family.CastsShadow : group.Shadows == ShadowCasting.ShadowsOnly)
                continue;
            Bounds box = group.WorldBounds;
            var sphere = new Vector4(box.Center, box.Size.Length() / 2);
            if (!Sees(view, sphere, group.Object.Layer, 0, out _)) continue;
            float distance = DistanceTo(view, box);
            if (group.EndDistance > 0 && distance > group.EndDistance * PictureSettings.DetailDistance) continue;
            Mesh? mesh = IsFar(distance, group.FarDistance) ? group.FarMesh : near;
            if (!mesh || !material) continue;
            mesh.Measure();
            Add(view, mesh, material, null, group, -1, distance);
        }
    }

    private static bool IsFar(float distance, float limit) => limit > 0 && distance > limit * PictureSettings.NearDistance;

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
