using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Engine.Desktop;

/// <summary>Finds the OpenGL functions of the window that is open.</summary>
static unsafe class OpenGl
{
    public static GL Load()
    {
        var (file, finder) = OperatingSystem.IsWindows() ? ("opengl32.dll", "wglGetProcAddress")
            : OperatingSystem.IsMacOS() ? ("/System/Library/Frameworks/OpenGL.framework/OpenGL", "")
            : ("libGL.so.1", "glXGetProcAddressARB");
        var library = NativeLibrary.Load(file);
        NativeLibrary.TryGetExport(library, finder, out var find);
        return GL.GetApi(name =>
        {
            var address = find == 0 ? 0 : Ask((delegate* unmanaged<byte*, nint>)find, name);
            return address != 0 || NativeLibrary.TryGetExport(library, name, out address) ? address : 0;
        });
    }

    static nint Ask(delegate* unmanaged<byte*, nint> find, string name)
    {
        var text = Marshal.StringToCoTaskMemUTF8(name);
        var address = find((byte*)text);
        Marshal.FreeCoTaskMem(text);
        return address;
    }
}
