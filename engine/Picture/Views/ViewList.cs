using System.Numerics;

namespace Kr.Engine;

/// <summary>Finds what a pass sees and groups it into as few draws as possible. Allocates nothing once its arrays have grown.</summary>
internal sealed partial class ViewList
{
    private const ulong BlendedBit = 1ul << 63;

    /// <summary>Metres: what is flatter lies on the ground like a carpet, and what reaches further from its middle is a house.</summary>
    private const float Flat = 0.12f, House = 15;

    /// <summary>Metres from the eye to the middle of water that mirrors what stands at it.</summary>
    private const float Mirrors = 60;

    private Item[] items = new Item[256];
    private Instance[] found = new Instance[256];
    private ulong[] keys = new ulong[256];
    private int[] order = new int[256];
    private Batch[] batches = new Batch[128];
    private Instance[] instances = new Instance[256];
    private int count;
    private bool isShadow;

    private struct Item
    {
        public Mesh Mesh;
        public Material Material;
        public ShaderValues? Values;
        public MeshCopies? Copies;
        public MeshPart Part;
        public int Instance, Count;
        public float Distance;
    }

    public int FoundCount { get; private set; }

    /// <summary>Water is so near that one sees what it mirrors.</summary>
    public bool SeesWater { get; private set; }

    /// <summary>Opaque draws near to far, then blended ones far to near.</summary>
    public ReadOnlySpan<Batch> Batches => batches.AsSpan(0, BatchCount);

    public int BatchCount { get; private set; }

    public int OpaqueCount { get; private set; }

    public ReadOnlySpan<Instance> Instances => instances.AsSpan(0, InstanceCount);

    public int InstanceCount { get; private set; }

    public void Fill(in View view)
    {
        Clear();
        isShadow = view.IsShadow;
        AddRenderers(view);
        AddParted(view);
        AddCalls(view);
        AddCopies(view);
        AddParticles(view);
        AddGlares(view);
        keys.AsSpan(0, count).Sort(order.AsSpan(0, count));
        Group();
        if (!view.IsShadow) SortByDistance();
    }

    private void Clear()
    {
        Array.Clear(items, 0, count);
        Array.Clear(batches, 0, BatchCount);
        count = 0;
        FoundCount = 0;
        SeesWater = false;
        BatchCount = 0;
        OpaqueCount = 0;
        InstanceCount = 0;
    }

    /// <summary>One entry for each part of the mesh that this pass needs.</summary>
    private void Add(in View view, Mesh mesh, Material material, ShaderValues? values, MeshCopies? copies, int instance, float distance,
        int copyCount = 1)
    {
        if (view.IsFromBelow && !StandsOnGround(mesh, material)) return;
        for (int part = 0; part < 3; part++)
        {
            if (mesh.SizeOf((MeshPart)part) == 0 || view.IsShadow && part == (int)MeshPart.Glass) continue;
            if (view.IsFromBelow && part == (int)MeshPart.Leaves) continue;
            if (count == items.Length) Grow();
            items[count] = new Item
            {
                Mesh = mesh, Material = material, Values = values, Copies = copies, Part = (MeshPart)part, Instance = instance,
                Count = copyCount, Distance = distance,
            };
            keys[count] = view.IsShadow ? ShadowKey(material, mesh, values, part) : Key(material, mesh, values, part, distance);
            order[count] = count++;
        }
    }

    private static bool StandsOnGround(Mesh mesh, Material material) => !material.Family.IsGround
        && (material.Family.IsJoined || mesh.Bounds.Size.Y > Flat && mesh.Radius < House);

    private int AddInstance(in Instance instance)
    {
        EnsureFound(1);
        found[FoundCount] = instance;
        return FoundCount++;
    }

    private void EnsureFound(int more)
    {
        if (FoundCount + more > found.Length) Array.Resize(ref found, Math.Max(FoundCount + more, found.Length * 2));
    }

    private void Grow()
    {
        int size = items.Length * 2;
        Array.Resize(ref items, size);
        Array.Resize(ref keys, size);
        Array.Resize(ref order, size);
    }

    private static ulong Key(Material material, Mesh mesh, ShaderValues? values, int part, float distance)
    {
        ulong queue = Bits(Math.Clamp(material.Queue, 0, 4095), 12, 51);
        if (part != (int)MeshPart.Glass && !material.IsBlended)
            return queue | Bits(part, 2, 49) | Bits(material.Id, 14, 35) | Bits(mesh.Id, 22, 13) | Bits(values?.Id ?? 0, 13, 0);
        if (!material.IsBlended) queue = Bits(3000, 12, 51);
        return BlendedBit | queue | (ulong)~BitConverter.SingleToUInt32Bits(distance) << 19 | Bits(mesh.Id, 19, 0);
    }

    private static ulong Bits(int value, int count, int at) => ((ulong)value & (1ul << count) - 1) << at;

    /// <summary>The sort key of a shadow map, where most materials make no difference.</summary>
    private static ulong ShadowKey(Material material, Mesh mesh, ShaderValues? values, int part)
    {
        ulong key = Bits(part, 2, 62) | Bits(material.Family.Index, 6, 56) | Bits(mesh.Id, 22, 34);
        return material.Family.MovesVertices ? key | Bits(material.Id, 18, 16) | Bits(values?.Id ?? 0, 16, 0) : key;
    }

    private void Group()
    {
        for (int i = 0; i < count; i++)
        {
            ref Item item = ref items[order[i]];
            bool blended = item.Part == MeshPart.Glass || item.Material.IsBlended;
            if (BatchCount == 0 || !Joins(ref batches[BatchCount - 1], ref item)) Begin(ref item);
            if (!blended) OpaqueCount = BatchCount;
            ref Batch batch = ref batches[BatchCount - 1];
            batch.Nearest = MathF.Min(batch.Nearest, item.Distance);
            if (item.Copies) continue;
            batch.Count += item.Count;
            if (InstanceCount + item.Count > instances.Length)
                Array.Resize(ref instances, Math.Max(InstanceCount + item.Count, instances.Length * 2));
            batch.HasFaded |= found[item.Instance].Shown < 1;
            found.AsSpan(item.Instance, item.Count).CopyTo(instances.AsSpan(InstanceCount));
            InstanceCount += item.Count;
        }
    }

    private bool Joins(ref Batch batch, ref Item item)
    {
        if (!ReferenceEquals(batch.Mesh, item.Mesh) || batch.Part != item.Part || batch.Copies || item.Copies
            || item.Material.Family.IsJoined)
            return false;
        if (isShadow && !item.Material.Family.MovesVertices) return ReferenceEquals(batch.Material.Family, item.Material.Family);
        return ReferenceEquals(batch.Material, item.Material) && ReferenceEquals(batch.Values, item.Values);
    }

    private void Begin(ref Item item)
    {
        if (item.Material.Family.IsJoined) InstanceCount = (InstanceCount + Instance.Step - 1) / Instance.Step * Instance.Step;
        if (BatchCount == batches.Length) Array.Resize(ref batches, batches.Length * 2);
        batches[BatchCount++] = new Batch
        {
            Mesh = item.Mesh, Part = item.Part, Material = item.Material, Values = item.Values, Copies = item.Copies,
            First = InstanceCount, Count = item.Copies ? item.Count : 0, Nearest = item.Distance,
        };
    }

    /// <summary>What stands in front is drawn first, so that the GPU need not shade what it hides.</summary>
    private void SortByDistance() =>
        batches.AsSpan(0, OpaqueCount).Sort(static (a, b) =>
        {
            int queue = a.Material.Queue.CompareTo(b.Material.Queue);
            if (queue != 0) return queue;
            int part = (int)a.Part - (int)b.Part;
            return part != 0 ? part : a.Nearest.CompareTo(b.Nearest);
        });
}
