using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Corvelle.Engine;

/// <summary>
/// Lets one program run for each data folder: a second start hands its link to the first one, which comes to the front.
/// They communicate through a socket that only this user can access.
/// </summary>
public sealed class SingleInstance : IDisposable
{
    /// <summary>The longest path of a socket that the system allows, in bytes.</summary>
    private const int LongestPath = 107;
    private const int LongestAddress = 8192;

    /// <summary>The error codes for a file that another process has locked: Linux, macOS, Windows.</summary>
    private static readonly int[] _locked = [11, 35, unchecked((int)0x80070020)];

    /// <summary>How long to wait for a program that is just starting or ending, and so doesn't respond.</summary>
    private static readonly TimeSpan _timeout = TimeSpan.FromSeconds(10);

    private const UnixFileMode OnlyUser = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private readonly string _path;
    private readonly Socket _socket = NewSocket();
    private readonly CancellationTokenSource _end = new();

    private SingleInstance(string path) => _path = path;

    /// <summary>Reserves a data folder for this program. Call it before anything in it is read. If two programs start at once, only one succeeds.</summary>
    /// <param name="address">A link for the program that is already running; if it is empty, that program only comes to the front.</param>
    /// <param name="isHandedOver">True if another program uses the folder and has received the link.</param>
    /// <returns>An object to keep as long as the folder is used; null if another program has reserved it.</returns>
    public static IDisposable? Claim(string folder, string address, out bool isHandedOver)
    {
        IDisposable? claim = null;
        bool? answer = null;
        SpinWait.SpinUntil(() => (answer = SendAddress(folder, address)) != null || (claim = Lock(folder)) != null, _timeout);
        isHandedOver = answer == true;
        return claim;
    }

    /// <summary>Starts to accept links from other starts of the program, and passes them to <see cref="AppLinks"/>.</summary>
    public static void Open(string folder)
    {
        var instance = new SingleInstance(PathFor(folder));
        Services.Set(instance);                  // it closes with the host
        var host = Host.Current;
        Task.Run(() => instance.Listen(host));       // on another thread, so that the first frame isn't delayed
    }

    public void Dispose()
    {
        _end.Cancel();
        _socket.Dispose();
    }

    /// <returns>True if a running program has received the address, false if it doesn't respond, null if none is running.</returns>
    private static bool? SendAddress(string folder, string address)
    {
        string path = PathFor(folder);
        // Only trust a socket in a folder that no other user can access.
        if (!File.Exists(path) || (!OperatingSystem.IsWindows() && File.GetUnixFileMode(Path.GetDirectoryName(path)!) != OnlyUser))
            return null;
        try
        {
            using var socket = NewSocket();
            socket.Connect(new UnixDomainSocketEndPoint(path));
            socket.Send(Encoding.UTF8.GetBytes(address));
            socket.Shutdown(SocketShutdown.Send);
            socket.ReceiveTimeout = (int)_timeout.TotalMilliseconds;
            return socket.Receive(new byte[1]) == 0;
        }
        catch (SocketException silence) when (silence.SocketErrorCode is SocketError.TimedOut or SocketError.WouldBlock)
        {
            return false;
        }
        catch (SocketException)
        {
            return null;                         // left by a program that was killed
        }
    }

    private static Stream? Lock(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var options = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.None };
            if (!OperatingSystem.IsWindows())
                options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;     // otherwise other users could lock it
            return new FileStream(Path.Join(folder, "running"), options);
        }
        catch (IOException exception) when (_locked.Contains(exception.HResult))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return Stream.Null;                  // without write access, two programs can't damage anything
        }
    }

    private static Socket NewSocket() => new(AddressFamily.Unix, SocketType.Stream, ProtocolType.Unspecified);

    /// <summary>The path of the socket: in the data folder, unless that makes it too long.</summary>
    private static string PathFor(string folder)
    {
        string path = Path.Join(Path.GetFullPath(folder), "door", "links");
        if (Encoding.UTF8.GetByteCount(path) <= LongestPath)
            return path;
        string name = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(path)))[..32];
        return Path.Join(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "/tmp", $"corvelle-{name}", "links");
    }

    private async Task Listen(Host host)
    {
        try
        {
            string folder = Path.GetDirectoryName(_path)!;
            Directory.CreateDirectory(folder);
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(folder, OnlyUser);      // throws if the folder belongs to another user
            File.Delete(_path);
            _socket.Bind(new UnixDomainSocketEndPoint(_path));
            _socket.Listen();
            while (true)
            {
                var caller = await _socket.AcceptAsync(_end.Token).ConfigureAwait(false);
                string address = await Receive(caller).ConfigureAwait(false);
                MainThread.Post(() =>
                {
                    caller.Dispose();
                    if (address != "")
                        AppLinks.Instance.Activate(address);
                });
                host.ComeToFront();
            }
        }
        catch (Exception) when (_end.IsCancellationRequested)
        {
            // The program ends.
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or SocketException)
        {
            PlatformLog.Warning(nameof(SingleInstance), $"Links won't reach this program while it runs: {exception.Message}");
        }
    }

    private async Task<string> Receive(Socket caller)
    {
        var received = new byte[LongestAddress];
        int length = 0;
        try
        {
            while (length < received.Length && await caller.ReceiveAsync(received.AsMemory(length), _end.Token).ConfigureAwait(false) is > 0 and var more)
                length += more;
            return Encoding.UTF8.GetString(received, 0, length);
        }
        catch (SocketException)
        {
            return "";                           // the other program was killed while sending
        }
    }
}
