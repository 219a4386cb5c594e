using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Corvelle.Server;

/// <summary>
/// The game server for one machine. Its port is open when Start returns; requests that come before
/// the rest is ready wait in the socket's queue.
/// </summary>
public sealed class GameServer : IDisposable
{
    private const int WaitingConnections = 512;

    private readonly ServerOptions _options;
    private readonly Socket _socket;
    private readonly string _pageKey = RandomNumberGenerator.GetHexString(32, lowercase: true);
    private readonly CancellationTokenSource _stop = new();
    private readonly Task _running;

    private GameServer(ServerOptions options, Socket socket)
    {
        _options = options;
        _socket = socket;
        Address = $"http://{socket.LocalEndPoint}/";
        Page = new Uri($"{Address}?key={_pageKey}");
        _running = Task.Run(RunAsync);
    }

    /// <summary>Base URL for the app's requests; it ends with "/".</summary>
    public string Address { get; }

    /// <summary>
    /// URL of the control page for readers' energy, diamonds, day and progress. Its
    /// key is new in each run, so that other users of the machine can't open it.
    /// </summary>
    public Uri Page { get; }

    /// <summary>False after Dispose, and after the server has failed to start.</summary>
    public bool IsRunning => !_running.IsCompleted;

    /// <exception cref="SocketException">The port is taken.</exception>
    public static GameServer Start(ServerOptions options)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Loopback, options.Port));
            socket.Listen(WaitingConnections);
            return new GameServer(options, socket);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    /// <summary>Ends when the server has stopped, by Dispose or by a fault at its start.</summary>
    public Task WaitAsync() => _running;

    public void Dispose()
    {
        _stop.Cancel();
        _running.Wait();
    }

    private async Task RunAsync()
    {
        try
        {
            using var door = new FrontDoor(_options, Address, _pageKey);
            using var kestrel = new KestrelServer(Options.Create(Limits()), Transport(), NullLoggerFactory.Instance);
            await kestrel.StartAsync(door, _stop.Token);
            await Task.Delay(Timeout.Infinite, _stop.Token).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing);
            using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(1));
            await kestrel.StopAsync(patience.Token);
        }
        catch (OperationCanceledException) when (_stop.IsCancellationRequested)
        {
            // Stopped while still starting.
        }
        catch (Exception fault)
        {
            _options.OnFault?.Invoke($"The game server can't run: {fault.Message}");
        }
        finally
        {
            // Closes the connections that are still in the queue, so that their clients fail at once instead of waiting for a response.
            _socket.Dispose();
        }
    }

    private SocketTransportFactory Transport() => new(
        Options.Create(new SocketTransportOptions { CreateBoundListenSocket = _ => _socket, Backlog = WaitingConnections }),
        NullLoggerFactory.Instance);

    private KestrelServerOptions Limits()
    {
        var options = new KestrelServerOptions { AddServerHeader = false };
        options.Limits.MaxRequestBodySize = 64 * 1024;
        options.Listen((IPEndPoint)_socket.LocalEndPoint!);
        return options;
    }
}
