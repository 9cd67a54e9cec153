/*
 * Keeps a baked model as one binary file: the version of the build, a fingerprint, the model, its
 * marks and a checksum, in this order. Models asks Read for a file by version alone and, if that
 * gives nothing, builds the plain model and asks again with its Fingerprint; only when both fail
 * is the model baked and handed to Write. Nothing in the file names its fields, so each writing
 * method has a reading one that must take the same types in the same order. Read turns damage and
 * failing access into null and a log line, after which the caller builds the model itself.
 */
using System.Buffers;
using System.Runtime.InteropServices;
using System.Text;

namespace Kr.Content.Modelling;

/// <summary>
/// Baked models in files, so that each is baked once on a computer. A file that is damaged or of another version counts as none.
/// </summary>
internal static class ModelFile
{
    /// <summary>
    /// Count refuses a longer list, above 4,194,304 items, before an array is made for it.
    /// </summary>
    private const int MostItems = 1 << 22;

    /// <summary>Changes with the code of the content and of the engine, which cuts out letters.</summary>
    private static readonly Guid version = KeptFile.Version;

    /// <summary>Tells whether two models are the same before they are baked, and would be baked alike. Marks are not baked.</summary>
    public static Guid Fingerprint(ModelAsset plain, Model near, Model far)
    {
        using var hash = System.Security.Cryptography.MD5.Create();
        using (var stream = new System.Security.Cryptography.CryptoStream(Stream.Null, hash,
            System.Security.Cryptography.CryptoStreamMode.Write))
        using (var file = new BinaryWriter(new BufferedStream(stream, 1 << 16)))
        {
            // What is written here, down to the spins, is hashed beside the plain model, so a
            // change in any of it gives another fingerprint and the model is baked again.
            file.Write(Baker.Edition);
            file.Write(near.LongestEdge);
            file.Write(far.LongestEdge);
            foreach (Part part in near.Parts) file.Write(part.Spins);
            WriteModel(file, plain);
        }
        // The hash exists only once the writer is closed, which empties the buffer and ends the
        // last block; that is why the inner using has a block of its own.
        return new(hash.Hash!);
    }

    /// <summary>The model kept by this build of the game or, given its fingerprint, by any.</summary>
    public static ModelAsset? Read(string path, Guid fingerprint = default)
    {
        try
        {
            if (!File.Exists(path)) return null;
            using var file = new BinaryReader(new BufferedStream(File.OpenRead(path), 1 << 16));
            // ReadBytes gives fewer bytes at the end of a file. The Guid then throws an
            // ArgumentException, which is caught below, so a file of 20 bytes counts as unusable.
            Guid build = new(file.ReadBytes(16)), kept = new(file.ReadBytes(16));
            // A file of this build passes whatever its fingerprint. One of another build passes
            // only if the caller gave a fingerprint and it is the same; without one, the default
            // never matches, even if the file holds zeros.
            if (build != version && (kept != fingerprint || fingerprint == default)) return null;
            ModelAsset model = ReadModel(file);
            // This has to follow ReadModel, which leaves the reader where the summed bytes end.
            CheckSum(file, isRequired: build == version);
            return model;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException
            or FormatException)
        {
            // A file that ends too early comes here as well, since EndOfStreamException is an
            // IOException.
            Log.Warning($"The kept model {Path.GetFileName(path)} cannot be used: {e.Message}");
            return null;
        }
    }

    /// <summary>The file was written by this build of the game.</summary>
    public static bool IsCurrent(string path)
    {
        try
        {
            Span<byte> build = stackalloc byte[16];
            using FileStream file = File.OpenRead(path);
            // Only the first 16 bytes are compared, which spares loading the model; damage behind
            // them shows in Read alone. A shorter file gives false, and so does a missing one, by
            // way of the exception.
            return file.ReadAtLeast(build, build.Length, throwOnEndOfStream: false) == build.Length && new Guid(build) == version;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>
    /// The fingerprint is that of the model before baking. Models also calls this after an older
    /// build's file has matched, so that the next Read finds the current version and needs no
    /// fingerprint. A failure is only logged, as the model in memory can be used without its file.
    /// </summary>
    public static void Write(string path, ModelAsset model, Guid fingerprint)
    {
        try
        {
            DurableFile.Write(path, stream =>
            {
                // The stream belongs to DurableFile, so closing the writer must not close it.
                using var file = new BinaryWriter(new BufferedStream(stream, 1 << 16), Encoding.UTF8, leaveOpen: true);
                file.Write(version.ToByteArray());
                file.Write(fingerprint.ToByteArray());
                WriteModel(file, model);
                WriteMarks(file, model.Marks);
                // SumOf reads the stream beneath the buffer, so bytes still in the buffer would be
                // missing from the sum.
                file.Flush();
                // SumOf goes back to the beginning and ends behind the last summed byte, which is
                // where the sum then belongs.
                file.Write(SumOf(stream, stream.Length));
            });
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The model {model.Name} could not be kept: {e.Message}");
        }
    }

    /// <summary>
    /// The file ends with a checksum. Those of earlier builds may have none; they are written anew as soon as they are read.
    /// </summary>
    private static void CheckSum(BinaryReader file, bool isRequired)
    {
        long end = file.BaseStream.Position;
        if (end == file.BaseStream.Length && !isRequired) return;
        // If a file of this build has no sum, this throws at the end of the stream, and Read gives
        // null.
        uint sum = file.ReadUInt32();
        // The sum covers everything from the first byte, version and fingerprint included, up to
        // where the model ended.
        if (sum != SumOf(file.BaseStream, end)) throw new InvalidDataException("it is damaged");
    }

    /// <summary>Leaves the stream behind the summed bytes, which are those from its beginning on.</summary>
    internal static uint SumOf(Stream stream, long length)
    {
        // A multiple of 8, so that only the last block can have bytes left over after its words.
        const int Block = 1 << 16;
        // The rented array may be longer than asked for, hence the slice below.
        byte[] block = ArrayPool<byte>.Shared.Rent(Block);
        uint sum = uint.MaxValue;
        stream.Position = 0;
        for (long left = length; left > 0; left -= Block)
        {
            Span<byte> bytes = block.AsSpan(0, (int)Math.Min(left, Block));
            stream.ReadExactly(bytes);
            // Cast drops what does not fill a word: of 20 bytes two words are summed here, and
            // bytes 16 to 19 one by one in the next loop.
            foreach (ulong word in MemoryMarshal.Cast<byte, ulong>(bytes)) sum = BitOperations.Crc32C(sum, word);
            foreach (byte rest in bytes[(bytes.Length / sizeof(ulong) * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, rest);
        }
        ArrayPool<byte>.Shared.Return(block);
        return sum;
    }

    /// <summary>
    /// Leaves out the marks, because Fingerprint hashes what is written here; Write adds them
    /// behind it. A new field goes into ReadModel at the same place, and changes the fingerprints.
    /// </summary>
    private static void WriteModel(BinaryWriter file, ModelAsset model)
    {
        file.Write(model.Name);
        file.Write(model.Nodes.Length);
        foreach (ModelAsset.Node n in model.Nodes)
        {
            file.Write(n.Name);
            WriteValue(file, (n.Parent, n.Form, n.Position, n.Rotation, n.Length, ToNumber(n.Hidden)));
        }
        file.Write(model.Aims.Length);
        foreach (ModelAsset.AimRow a in model.Aims) WriteValue(file, (a.Part, a.Target, a.Pin, ToNumber(a.Stretches)));
        file.Write(model.Links.Length);
        foreach (ModelAsset.LinkRow l in model.Links) WriteValue(file, (l.One, l.Two, l.First, l.Second, ToNumber(l.Below)));
        WriteArray(file, model.Slides);
        file.Write(model.Belts.Length);
        foreach (ModelAsset.BeltRow b in model.Belts)
        {
            WriteValue(file, (b.Part, b.Pitch));
            WriteArray(file, b.Wheels);
        }
        WriteArray(file, model.Lamps);
        file.Write(model.Forms.Length);
        foreach (var (near, far) in model.Forms)
        {
            WriteMesh(file, near);
            WriteMesh(file, far);
        }
    }

    /// <summary>
    /// Reads what WriteModel and then WriteMarks have written. The meshes get their names from the
    /// model's, such as "Mill 0" and "Mill 0 far", as the file holds none for them.
    /// </summary>
    private static ModelAsset ReadModel(BinaryReader file)
    {
        string name = file.ReadString();
        var nodes = new ModelAsset.Node[Count(file)];
        for (int i = 0; i < nodes.Length; i++)
        {
            string part = file.ReadString();
            var (parent, form, position, rotation, length, hidden) = ReadValue<(int, int, Vector3, Quaternion, float, int)>(file);
            nodes[i] = new(part, parent, form, position, rotation, length, hidden != 0);
        }
        var aims = new ModelAsset.AimRow[Count(file)];
        for (int i = 0; i < aims.Length; i++)
        {
            var (part, target, pin, stretches) = ReadValue<(int, int, Vector3, int)>(file);
            aims[i] = new(part, target, pin, stretches != 0);
        }
        var links = new ModelAsset.LinkRow[Count(file)];
        for (int i = 0; i < links.Length; i++)
        {
            var (one, two, first, second, below) = ReadValue<(int, int, float, float, int)>(file);
            links[i] = new(one, two, first, second, below != 0);
        }
        var slides = ReadArray<ModelAsset.SlideRow>(file);
        var belts = new ModelAsset.BeltRow[Count(file)];
        for (int i = 0; i < belts.Length; i++)
        {
            var (part, pitch) = ReadValue<(int, float)>(file);
            belts[i] = new(part, pitch, ReadArray<ModelAsset.WheelRow>(file));
        }
        var lamps = ReadArray<ModelAsset.LampRow>(file);
        var forms = new (Mesh, Mesh)[Count(file)];
        for (int i = 0; i < forms.Length; i++) forms[i] = (ReadMesh(file, $"{name} {i}"), ReadMesh(file, $"{name} {i} far"));
        var model = new ModelAsset
        {
            Name = name, Nodes = nodes, Aims = aims, Links = links, Slides = slides, Belts = belts, Lamps = lamps, Forms = forms,
            Marks = ReadMarks(file),
        };
        Check(model);
        return model;
    }

    /// <summary>
    /// Rows refer to parts by their index in Nodes, and ModelRig uses these without looking, so a
    /// wrong one must be stopped here.
    /// </summary>
    private static void Check(ModelAsset model)
    {
        int parts = model.Nodes.Length;
        // As a uint, -1 becomes 4,294,967,295, so one comparison refuses negative numbers as well.
        bool IsPart(int i) => (uint)i < (uint)parts;
        // A parent of -1 means the root. Others must come before their children, since ModelRig
        // creates the parts in this order; that also rules out circles.
        bool holds = model.Nodes.Select((n, i) => n.Parent >= -1 && n.Parent < i && (uint)n.Form < (uint)model.Forms.Length).All(ok => ok)
            && model.Aims.All(a => IsPart(a.Part) && IsPart(a.Target)) && model.Links.All(l => IsPart(l.One) && IsPart(l.Two))
            && model.Slides.All(s => IsPart(s.Part) && IsPart(s.Target))
            && model.Belts.All(b => IsPart(b.Part) && b.Wheels.All(w => IsPart(w.Part))) && model.Lamps.All(l => IsPart(l.Part))
            && model.Marks.All(m => IsPart(m.Part));
        if (!holds) throw new InvalidDataException("its parts do not fit together");
    }

    /// <summary>
    /// When only marks have changed, the fingerprint stays the same: Models takes the old meshes
    /// and writes the newly built model with its new marks.
    /// </summary>
    private static void WriteMarks(BinaryWriter file, ModelAsset.MarkRow[] marks)
    {
        file.Write(marks.Length);
        foreach (var (part, mark) in marks)
        {
            file.Write(mark.Name);
            WriteValue(file, (part, mark.From, mark.To, mark.Towards));
        }
    }

    private static ModelAsset.MarkRow[] ReadMarks(BinaryReader file)
    {
        var marks = new ModelAsset.MarkRow[Count(file)];
        for (int i = 0; i < marks.Length; i++)
        {
            string name = file.ReadString();
            var (part, from, to, towards) = ReadValue<(int, Vector3, Vector3, Vector3)>(file);
            marks[i] = new(part, new(name, from, to, towards));
        }
        return marks;
    }

    internal static void WriteMesh(BinaryWriter file, Mesh mesh)
    {
        WriteArray(file, mesh.Vertices);
        WriteArray(file, mesh.Normals);
        WriteArray(file, mesh.Colors);
        WriteArray(file, mesh.Surfaces);
        WriteArray(file, mesh.Tangents);
        WriteArray(file, mesh.Indices);
    }

    /// <summary>
    /// The initializer runs in the order in which it is written, so its order is that of WriteMesh
    /// and must not be changed alone.
    /// </summary>
    internal static Mesh ReadMesh(BinaryReader file, string name)
    {
        var mesh = new Mesh(name)
        {
            Vertices = ReadArray<Vector3>(file), Normals = ReadArray<Vector3>(file), Colors = ReadArray<Color32>(file),
            Surfaces = ReadArray<SurfaceVertex>(file), Tangents = ReadArray<Vector4>(file), Indices = ReadArray<int>(file),
        };
        int vertices = mesh.Vertices.Length;
        // Tangents may be missing altogether; the other arrays need one item for each vertex, and
        // each index must point at one.
        bool holds = mesh.Normals.Length == vertices && mesh.Colors.Length == vertices && mesh.Surfaces.Length == vertices
            && (mesh.Tangents.Length == 0 || mesh.Tangents.Length == vertices)
            && Array.TrueForAll(mesh.Indices, i => (uint)i < (uint)vertices);
        if (!holds) throw new InvalidDataException("a mesh is damaged");
        // Bounds are not in the file, and ModelRig needs them for the distance at which a part
        // vanishes.
        mesh.RecalculateBounds();
        return mesh;
    }

    /// <summary>A truth value would leave bytes beside it that nobody sets, and no two files of a model would be the same.</summary>
    private static int ToNumber(bool value) => value ? 1 : 0;

    /// <summary>
    /// Writes the value's bytes as they lie in memory, so T itself is the format: changing a row's
    /// fields changes the file.
    /// </summary>
    private static void WriteValue<T>(BinaryWriter file, T value) where T : unmanaged =>
        file.Write(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)));

    private static T ReadValue<T>(BinaryReader file) where T : unmanaged
    {
        T value = default;
        file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(new Span<T>(ref value)));
        return value;
    }

    internal static void WriteArray<T>(BinaryWriter file, T[] items) where T : unmanaged
    {
        file.Write(items.Length);
        file.Write(MemoryMarshal.AsBytes(items.AsSpan()));
    }

    /// <summary>
    /// The length counts items, not bytes. An empty array is just its length of 0.
    /// </summary>
    internal static T[] ReadArray<T>(BinaryReader file) where T : unmanaged
    {
        var items = new T[Count(file)];
        file.BaseStream.ReadExactly(MemoryMarshal.AsBytes(items.AsSpan()));
        return items;
    }

    private static int Count(BinaryReader file)
    {
        int count = file.ReadInt32();
        // An item takes at least one byte, so a count of 1000 with 200 bytes left is refused
        // before memory is taken for it. The cast to uint refuses negative counts.
        if ((uint)count > MostItems || count > file.BaseStream.Length - file.BaseStream.Position)
            throw new InvalidDataException("a length is wrong");
        return count;
    }
}
