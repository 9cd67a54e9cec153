/*
 * Feeds per-copy data to instanced draws from two sources. Copies that change with each pass go
 * through Send into one shared stream buffer, while a MeshCopies group has a buffer of its own
 * that is refilled only when the group changes or moves. Send must come before Use for batches of
 * the first kind; Use then points the attributes of the bound vertex array at the right bytes.
 * Tidy frees the buffers of groups that no longer exist.
 */
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>Sends the copies' places to the GPU.</summary>
internal sealed unsafe class GlInstances(GL gl)
{
    public const uint FirstAttribute = 4;

    private const int PartsSize = PartedMesh.MostParts * Instance.Size;

    /// <summary>
    /// Weak references, so that this list does not itself keep a dropped group in memory.
    /// </summary>
    private readonly List<(WeakReference<MeshCopies> Owner, Entry Entry)> kept = [];
    private uint stream;
    private int size, next;
    private Instance[] work = new Instance[256];

    private sealed class Entry
    {
        public uint Buffer;
        public int Version, Pose;
    }

    /// <summary>Makes one pass's copies ready to be drawn.</summary>
    public void Send(ReadOnlySpan<Instance> instances)
    {
        if (stream == 0) stream = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, stream);
        int bytes = instances.Length * Instance.Size;
        // The store never shrinks and holds at least 65,536 bytes. PartsSize is added because Use
        // binds that many bytes from a joined batch's first copy, which may be the last one sent.
        size = Math.Max(size, Math.Max(bytes + PartsSize, 1 << 16));
        // A fresh store each time: the GPU may still read the last one.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null, BufferUsageARB.StreamDraw);
        fixed (Instance* p = instances) gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)bytes, p);
    }

    /// <summary>Points the bound mesh at its copies.</summary>
    public void Use(in Batch batch)
    {
        int at = 0;
        if (batch.Copies) gl.BindBuffer(BufferTargetARB.ArrayBuffer, BufferOf(batch.Copies));
        else
        {
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, stream);
            at = batch.First * Instance.Size;
            if (batch.Material.Family.IsJoined) gl.BindBufferRange(BufferTargetARB.UniformBuffer, 2, stream, at, PartsSize);
        }
        // Five vectors of 16 bytes fill attributes 4 to 8, at offsets 0 to 64 within a copy. Each
        // pointer takes the buffer bound at this moment, so the binding above has to come first.
        for (uint i = 0; i < 5; i++)
            gl.VertexAttribPointer(FirstAttribute + i, 4, VertexAttribPointerType.Float, false, Instance.Size, (void*)(at + 16 * (int)i));
    }

    private uint BufferOf(MeshCopies copies)
    {
        if (copies.Uploaded is not Entry entry)
        {
            copies.Uploaded = entry = new Entry { Buffer = gl.GenBuffer() };
            kept.Add((new(copies), entry));
        }
        // The group's own place is multiplied into every copy, so a move makes the buffer stale
        // just as a change of the copies does.
        if (entry.Version == copies.Version && entry.Pose == copies.Transform.Version) return entry.Buffer;
        MeshCopy[] all = copies.Copies;
        if (work.Length < all.Length) work = new Instance[Math.Max(all.Length, work.Length * 2)];
        System.Numerics.Matrix4x4 at = copies.Transform.LocalToWorld;
        for (int i = 0; i < all.Length; i++)
            work[i] = new Instance(all[i].At * at, new(all[i].Tint, 1), all[i].Dirt, receivesShadows: true);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entry.Buffer);
        // A version of 0 means a first filling, expected to last; a group that is filled again is
        // treated as one that keeps changing.
        BufferUsageARB usage = entry.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.StreamDraw;
        fixed (Instance* p = work) gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(all.Length * Instance.Size), p, usage);
        entry.Version = copies.Version;
        entry.Pose = copies.Transform.Version;
        return entry.Buffer;
    }

    /// <summary>Frees the buffers of groups that are gone; looks at a few in each frame.</summary>
    public void Tidy()
    {
        for (int i = 0; i < 4 && kept.Count > 0; i++)
        {
            // Goes round the list, four entries a call, so 100 groups are all looked at within 25
            // calls.
            next = (next + 1) % kept.Count;
            var (owner, entry) = kept[next];
            bool isInMemory = owner.TryGetTarget(out MeshCopies? copies);
            if (isInMemory && !copies!.IsDestroyed) continue;
            gl.DeleteBuffer(entry.Buffer);
            // A destroyed group may still be referenced. Without this it would go on using the
            // name of a deleted buffer.
            if (isInMemory) copies!.Uploaded = null;
            // The last entry fills the gap, which spares moving all those behind it; the order of
            // the list has no meaning.
            kept[next] = kept[^1];
            kept.RemoveAt(kept.Count - 1);
        }
    }
}
