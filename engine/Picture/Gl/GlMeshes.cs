/*
 * Keeps a GPU twin of each mesh and refreshes it when the mesh's version changes. BeginFrame sets
 * the upload budget and frees some dead meshes; after it, Get either returns the twin, sending
 * whatever is stale, or returns null when the budget is spent and the mesh is new. A change of
 * shape resends everything, any other change only the colours. All vertex arrays share one buffer
 * in a fixed order, and triangles are grouped by part so that each part can be drawn as one range.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Kr.Engine;

/// <summary>Brings meshes to the GPU, no more of them in one frame than the budget allows.</summary>
internal sealed unsafe class GlMeshes(GL gl)
{
    /// <summary>Attribute numbers as the vertex shaders have them.</summary>
    private const uint Position = 0, Normal = 1, Colour = 2, Kind = 3, Uv = 9, Uv2 = 10, Tangent = 11;

    /// <summary>Bytes that could be sent in the time in which the driver makes room for a new mesh, however small it is.</summary>
    private const int CostOfNew = 96 << 10;

    /// <summary>
    /// Weak references, so that being on the GPU does not keep a mesh in memory.
    /// </summary>
    private readonly List<(WeakReference<Mesh> Owner, GlMesh Mesh)> all = [];
    /// <summary>
    /// Mesh names already warned about, so that a faulty mesh is logged once and not at each
    /// upload. Warnings about indices add "#" to the name and so count apart.
    /// </summary>
    private readonly HashSet<string> reported = [];
    /// <summary>
    /// Scratch space for SendIndices, shared by all meshes. It only grows, and holds nothing of
    /// value between calls.
    /// </summary>
    private int[] sorted = new int[1024];
    private ushort[] small = new ushort[1024];
    /// <summary>
    /// The budget counts bytes and may fall below zero.
    /// </summary>
    private int budget, next;

    /// <summary>
    /// Counts refusals since BeginFrame: a mesh asked for twice in a frame counts twice.
    /// </summary>
    public int Waiting { get; private set; }

    public int Count => all.Count;

    /// <summary>That all of them take on the GPU.</summary>
    public long Bytes { get; private set; }

    public void BeginFrame()
    {
        budget = PictureSettings.UploadBudget;
        Waiting = 0;
        Tidy();
    }

    /// <summary>
    /// The mesh on the GPU, or null while it waits for its turn. One that was shown before is brought up to date at once.
    /// </summary>
    public GlMesh? Get(Mesh mesh)
    {
        if (mesh.Uploaded is not GlMesh entry)
        {
            // Only an empty budget refuses. With a single byte left, a mesh of any size still goes
            // through, so one that is larger than the whole budget does not wait for ever.
            if (budget <= 0)
            {
                Waiting++;
                return null;
            }
            entry = new GlMesh { Array = gl.GenVertexArray(), Vertices = gl.GenBuffer(), Indices = gl.GenBuffer() };
            mesh.Uploaded = entry;
            all.Add((new(mesh), entry));
            budget -= CostOfNew;
        }
        if (entry.Version == mesh.Version) return entry;
        if (entry.ShapeVersion != mesh.ShapeVersion)
        {
            // The old sizes have to be taken off first, because Send overwrites them.
            Bytes -= entry.VertexBytes + entry.IndexBytes;
            Send(mesh, entry);
            Bytes += entry.VertexBytes + entry.IndexBytes;
        }
        else SendColors(mesh, entry);
        entry.Version = mesh.Version;
        entry.ShapeVersion = mesh.ShapeVersion;
        return entry;
    }

    /// <summary>
    /// Lays the arrays one behind the other. For 100 vertices with normals and colours only,
    /// positions take bytes 0 to 1199, normals 1200 to 2399 and colours 2400 to 2799.
    /// </summary>
    private void Send(Mesh mesh, GlMesh entry)
    {
        mesh.Measure();
        int count = mesh.Vertices.Length;
        // Attribute settings and the index buffer binding are recorded in the vertex array that is
        // bound, so this comes before all of them.
        gl.BindVertexArray(entry.Array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entry.Vertices);
        // Size gives 0 for just those arrays that the calls below skip. The byte counts here must
        // equal the element sizes there, or the last array would run past the buffer.
        int size = count * 12 + Size(mesh, mesh.Normals, 12) + Size(mesh, mesh.Colors, 4) + Size(mesh, mesh.Surfaces, 4)
            + Size(mesh, mesh.Uv, 8) + Size(mesh, mesh.Uv2, 8) + Size(mesh, mesh.Tangents, 16);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)size, null,
            entry.VertexBytes == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.DynamicDraw);
        entry.VertexBytes = size;
        int at = 0;
        Send(Position, mesh.Vertices, count, 3, VertexAttribPointerType.Float, ref at);
        Send(Normal, mesh.Normals, count, 3, VertexAttribPointerType.Float, ref at);
        entry.ColorsAt = at;
        Send(Colour, mesh.Colors, count, 4, VertexAttribPointerType.UnsignedByte, ref at);
        Send(Kind, mesh.Surfaces, count, 4, VertexAttribPointerType.UnsignedByte, ref at);
        Send(Uv, mesh.Uv, count, 2, VertexAttribPointerType.Float, ref at);
        Send(Uv2, mesh.Uv2, count, 2, VertexAttribPointerType.Float, ref at);
        Send(Tangent, mesh.Tangents, count, 4, VertexAttribPointerType.Float, ref at);
        // These advance once per copy, not per vertex. Their pointers are set by GlInstances.Use
        // before a draw.
        for (uint i = GlInstances.FirstAttribute; i < GlInstances.FirstAttribute + 5; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
        SendIndices(mesh, entry);
        budget -= size + entry.IndexBytes;
    }

    /// <summary>Space for an array, none when it does not fit the mesh.</summary>
    private int Size<T>(Mesh mesh, T[] values, int bytes)
    {
        if (values.Length == mesh.Vertices.Length) return values.Length * bytes;
        // An empty array simply means that the mesh has none, and passes without a warning.
        if (values.Length > 0 && reported.Add(mesh.Name))
            Log.Warning(
                $"Mesh {mesh.Name} has {mesh.Vertices.Length} vertices but {values.Length} of {typeof(T).Name}: those are left out.");
        return 0;
    }

    private void Send<T>(uint attribute, T[] values, int count, int parts, VertexAttribPointerType type, ref int at) where T : unmanaged
    {
        if (values.Length != count || count == 0)
        {
            // A vertex array remembers its settings, so an attribute that the mesh has lost must
            // be turned off, or it would read bytes that now belong to another array.
            gl.DisableVertexAttribArray(attribute);
            return;
        }
        int bytes = count * sizeof(T);
        fixed (T* p = values) gl.BufferSubData(BufferTargetARB.ArrayBuffer, at, (nuint)bytes, p);
        gl.EnableVertexAttribArray(attribute);
        // Bytes are normalised: 255 reaches the shader as 1.0. Floats go as they are.
        gl.VertexAttribPointer(attribute, parts, type, type == VertexAttribPointerType.UnsignedByte, (uint)sizeof(T), (void*)at);
        at += bytes;
    }

    /// <summary>
    /// Overwrites the colours in the place that Send gave them. It relies on an unchanged vertex
    /// count, so a change of that count must come with a new ShapeVersion.
    /// </summary>
    private void SendColors(Mesh mesh, GlMesh entry)
    {
        if (mesh.Colors.Length != mesh.Vertices.Length || mesh.Colors.Length == 0) return;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, entry.Vertices);
        fixed (Color32* p = mesh.Colors) gl.BufferSubData(BufferTargetARB.ArrayBuffer, entry.ColorsAt, (nuint)(mesh.Colors.Length * 4), p);
    }

    /// <summary>Triangles of one part lie together; those that name vertices which do not exist are left out.</summary>
    private void SendIndices(Mesh mesh, GlMesh entry)
    {
        int[] from = mesh.Indices;
        if (sorted.Length < from.Length) sorted = new int[Math.Max(from.Length, sorted.Length * 2)];
        uint vertices = (uint)mesh.Vertices.Length;
        int to = 0, bad = 0;
        for (var part = MeshPart.Solid; part <= MeshPart.Glass; part++)
        {
            entry.Start[(int)part] = to;
            // When one part owns all indices, the look at each triangle's part can be spared.
            bool isWhole = mesh.SizeOf(part) == from.Length;
            for (int i = 0; i + 2 < from.Length && mesh.SizeOf(part) > 0; i += 3)
            {
                int a = from[i], b = from[i + 1], c = from[i + 2];
                // The first corner alone decides to which part a triangle belongs.
                if (!isWhole && mesh.PartOf(a) != part) continue;
                // As an unsigned number a negative index becomes huge, -1 being 4,294,967,295, so
                // one comparison catches both ends.
                if ((uint)a >= vertices || (uint)b >= vertices || (uint)c >= vertices)
                {
                    bad++;
                    continue;
                }
                sorted[to] = a;
                sorted[to + 1] = b;
                sorted[to + 2] = c;
                to += 3;
            }
            entry.Count[(int)part] = to - entry.Start[(int)part];
        }
        if (bad > 0 && reported.Add(mesh.Name + "#"))
            Log.Warning($"Mesh {mesh.Name}: {bad} triangles name vertices that do not exist and are left out.");
        // The vertex array must still be bound, as it stores this binding for later draws.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, entry.Indices);
        // Up to 65,535 vertices the highest index is 65,534, which fits two bytes; from 65,536
        // vertices on, each index takes four.
        entry.IndexType = vertices <= ushort.MaxValue ? DrawElementsType.UnsignedShort : DrawElementsType.UnsignedInt;
        entry.IndexBytes = to * (vertices <= ushort.MaxValue ? 2 : 4);
        // Get sets the version only after sending, so 0 still marks the first upload here.
        BufferUsageARB usage = entry.Version == 0 ? BufferUsageARB.StaticDraw : BufferUsageARB.DynamicDraw;
        if (entry.IndexType == DrawElementsType.UnsignedInt)
        {
            fixed (int* p = sorted) gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)entry.IndexBytes, p, usage);
            return;
        }
        if (small.Length < to) small = new ushort[Math.Max(to, small.Length * 2)];
        // Loses nothing: each index was checked against a vertex count that fits.
        for (int i = 0; i < to; i++) small[i] = (ushort)sorted[i];
        fixed (ushort* p = small) gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)entry.IndexBytes, p, usage);
    }

    /// <summary>Frees the memory of meshes that are gone; looks at a few in each frame.</summary>
    private void Tidy()
    {
        for (int i = 0; i < 16 && all.Count > 0; i++)
        {
            next = (next + 1) % all.Count;
            var (owner, entry) = all[next];
            if (owner.TryGetTarget(out Mesh? mesh) && !mesh.IsDestroyed) continue;
            gl.DeleteVertexArray(entry.Array);
            gl.DeleteBuffer(entry.Vertices);
            gl.DeleteBuffer(entry.Indices);
            Bytes -= entry.VertexBytes + entry.IndexBytes;
            // A destroyed mesh that is still referenced must forget its twin, whose GPU names are
            // gone.
            if (mesh is not null) mesh.Uploaded = null;
            all[next] = all[^1];
            all.RemoveAt(all.Count - 1);
        }
    }
}
