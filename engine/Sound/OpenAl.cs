using System.Runtime.InteropServices;

namespace Kr.Engine;

/// <summary>The calls of the OpenAL library that the sound device needs.</summary>
internal static unsafe partial class OpenAl
{
    public const int
        SourceRelative = 0x202, Pitch = 0x1003, Position = 0x1004, Looping = 0x1007, Buffer = 0x1009, Gain = 0x100A, SourceState = 0x1010,
        Playing = 0x1012, SourceRadius = 0x1031, BuffersProcessed = 0x1016, SampleOffset = 0x1025, Mono16 = 0x1101, Stereo16 = 0x1103,
        DirectFilter = 0x20005, FilterType = 0x8001, LowPass = 1, LowPassGain = 1, LowPassGainHf = 2, MonoSources = 0x1010,
        Frequency = 0x1007, FormatChannels = 0x1990, Stereo = 0x1501, FormatType = 0x1991, Float = 0x1406;

    /// <summary>Of the effect that sends sounds back, and of the slot that it sits in.</summary>
    public const int
        EffectType = 0x8001, Reverb = 0x8000, ReverbGain = 3, ReverbGainHf = 4, DecayTime = 6, DecayHfRatio = 7, ReflectionsGain = 9,
        ReflectionsDelay = 10, LateGain = 12, LateDelay = 13, SlotEffect = 1, SendFilter = 0x20006;

    private const string Library = "openal";

    [LibraryImport(Library, EntryPoint = "alcOpenDevice", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint OpenDevice(string? name);

    [LibraryImport(Library, EntryPoint = "alcLoopbackOpenDeviceSOFT", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint OpenLoopback(string? name);

    [LibraryImport(Library, EntryPoint = "alcRenderSamplesSOFT")]
    public static partial void Render(nint device, float* into, int samples);

    [LibraryImport(Library, EntryPoint = "alcCloseDevice")]
    public static partial byte CloseDevice(nint device);

    [LibraryImport(Library, EntryPoint = "alcCreateContext")]
    public static partial nint CreateContext(nint device, int* attributes);

    [LibraryImport(Library, EntryPoint = "alcMakeContextCurrent")]
    public static partial byte MakeCurrent(nint context);

    [LibraryImport(Library, EntryPoint = "alcDestroyContext")]
    public static partial void DestroyContext(nint context);

    [LibraryImport(Library, EntryPoint = "alDistanceModel")]
    public static partial void DistanceModel(int model);

    [LibraryImport(Library, EntryPoint = "alDeferUpdatesSOFT")]
    public static partial void DeferUpdates();

    [LibraryImport(Library, EntryPoint = "alProcessUpdatesSOFT")]
    public static partial void ProcessUpdates();

    [LibraryImport(Library, EntryPoint = "alGetError")]
    public static partial int GetError();

    [LibraryImport(Library, EntryPoint = "alGenSources")]
    public static partial void GenSources(int count, uint* sources);

    [LibraryImport(Library, EntryPoint = "alSourcei")]
    public static partial void Set(uint source, int what, int value);

    [LibraryImport(Library, EntryPoint = "alSourcef")]
    public static partial void Set(uint source, int what, float value);

    [LibraryImport(Library, EntryPoint = "alSource3f")]
    public static partial void Set(uint source, int what, float x, float y, float z);

    [LibraryImport(Library, EntryPoint = "alGetSourcei")]
    public static partial void Get(uint source, int what, int* value);

    [LibraryImport(Library, EntryPoint = "alSourcePlay")]
    public static partial void Play(uint source);

    [LibraryImport(Library, EntryPoint = "alSourceStop")]
    public static partial void Stop(uint source);

    [LibraryImport(Library, EntryPoint = "alSourceQueueBuffers")]
    public static partial void Queue(uint source, int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alSourceUnqueueBuffers")]
    public static partial void Unqueue(uint source, int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alGenBuffers")]
    public static partial void GenBuffers(int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alDeleteBuffers")]
    public static partial void DeleteBuffers(int count, uint* buffers);

    [LibraryImport(Library, EntryPoint = "alBufferData")]
    public static partial void Fill(uint buffer, int format, short* samples, int bytes, int rate);

    [LibraryImport(Library, EntryPoint = "alGenFilters")]
    public static partial void GenFilters(int count, uint* filters);

    [LibraryImport(Library, EntryPoint = "alFilteri")]
    public static partial void SetFilter(uint filter, int what, int value);

    [LibraryImport(Library, EntryPoint = "alFilterf")]
    public static partial void SetFilter(uint filter, int what, float value);

    [LibraryImport(Library, EntryPoint = "alGenEffects")]
    public static partial void GenEffects(int count, uint* effects);

    [LibraryImport(Library, EntryPoint = "alEffecti")]
    public static partial void SetEffect(uint effect, int what, int value);

    [LibraryImport(Library, EntryPoint = "alEffectf")]
    public static partial void SetEffect(uint effect, int what, float value);

    [LibraryImport(Library, EntryPoint = "alGenAuxiliaryEffectSlots")]
    public static partial void GenSlots(int count, uint* slots);

    [LibraryImport(Library, EntryPoint = "alAuxiliaryEffectSloti")]
    public static partial void SetSlot(uint slot, int what, int value);

    [LibraryImport(Library, EntryPoint = "alSource3i")]
    public static partial void Set(uint source, int what, int one, int two, int three);
}
