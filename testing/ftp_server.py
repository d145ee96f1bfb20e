"""An FTP server on 127.0.0.1 for the tests: ftp_server.py FOLDER [tls|vsftpd]. See ftp_server.h."""
import logging
import os
import pwd
import socket
import subprocess
import sys
import threading
import time

from OpenSSL import crypto
from pyftpdlib.authorizers import DummyAuthorizer
from pyftpdlib.handlers import DTPHandler, FTPHandler, TLS_DTPHandler, TLS_FTPHandler
from pyftpdlib.servers import ThreadedFTPServer

folder = sys.argv[1]
tls = sys.argv[2:] == ["tls"]
CUT_AFTER = 1000


def fault():
    try:
        with open(os.path.join(folder, "fault")) as file:
            return file.read()
    except FileNotFoundError:
        return ""


def strike():
    open(os.path.join(folder, "struck"), "w").close()


def hold(name):
    """Waits while this is the fault. True = it was."""
    if fault() != name:
        return False
    strike()
    while fault() == name:
        time.sleep(0.05)
    return True


def make_certificate():
    key = crypto.PKey()
    key.generate_key(crypto.TYPE_RSA, 2048)
    certificate = crypto.X509()
    certificate.get_subject().CN = certificate.get_issuer().CN = "test server"
    certificate.gmtime_adj_notBefore(-3600)
    certificate.gmtime_adj_notAfter(86400)
    certificate.set_pubkey(key)
    certificate.sign(key, "sha256")
    with open(os.path.join(folder, "certificate.pem"), "wb") as file:
        file.write(crypto.dump_certificate(crypto.FILETYPE_PEM, certificate))
    with open(os.path.join(folder, "key.pem"), "wb") as file:
        file.write(crypto.dump_privatekey(crypto.FILETYPE_PEM, key))


def serve_by_vsftpd():
    """Debian's vsftpd, started for each connection. Without root it knows only the login "ftp"."""
    make_certificate()
    settings = os.path.join(folder, "vsftpd.conf")
    with open(settings, "w") as file:
        # Its sandbox knows too few system calls for today's C library.
        file.write(f"""listen=NO
run_as_launching_user=YES
ftp_username={pwd.getpwuid(os.getuid()).pw_name}
anon_root={folder}/files
no_anon_password=YES
write_enable=YES
anon_world_readable_only=NO
anon_upload_enable=YES
anon_mkdir_write_enable=YES
anon_other_write_enable=YES
ssl_enable=YES
allow_anon_ssl=YES
force_anon_logins_ssl=YES
force_anon_data_ssl=YES
rsa_cert_file={folder}/certificate.pem
rsa_private_key_file={folder}/key.pem
seccomp_sandbox=NO
""")
    listener = socket.create_server(("127.0.0.1", 0))
    print(listener.getsockname()[1], flush=True)
    while True:
        client, _ = listener.accept()
        with client:
            subprocess.Popen(["/usr/sbin/vsftpd", settings], stdin=client, stdout=client)


class Data(TLS_DTPHandler if tls else DTPHandler):
    ac_in_buffer_size = ac_out_buffer_size = 4096

    def use_sendfile(self):
        return False

    def readable(self):  # else it closes a connection whose handshake comes before the command
        return getattr(self, "_ssl_accepting", False) or (tls and not self._initialized) or super().readable()

    def broke(self):
        if self.get_transmitted_bytes() < CUT_AFTER or fault() not in ("cut", "cut silently", "die", "stall"):
            return False
        if fault() == "die":
            os._exit(1)
        if hold("stall"):
            return False
        strike()
        self._resp = ("226 Done." if fault() == "cut silently" else "426 Cut.", logging.debug)
        self.close()
        return True

    def send(self, data):
        return 0 if self.broke() else super().send(data)

    def recv(self, size):
        return b"" if self.broke() else super().recv(size)


class Control(TLS_FTPHandler if tls else FTPHandler):
    dtp_handler = Data
    auth_failed_timeout = 0

    def respond(self, response, *more, **named):
        if response.startswith(("250 Renaming ok", "250 File removed")):
            hold("hold reply")
            if fault() == "lose reply":
                return self.close()
        super().respond(response, *more, **named)

    def ftp_SIZE(self, path):
        return self.respond("213 1000") if fault() == "tell less" else super().ftp_SIZE(path)

    def ftp_DELE(self, path):
        return self.respond("550 Forbidden.") if fault() == "keep files" else super().ftp_DELE(path)


os.makedirs(os.path.join(folder, "files"), exist_ok=True)
# It ends with the test, also with one that crashes.
threading.Thread(target=lambda: (sys.stdin.read(), os._exit(0)), daemon=True).start()
if sys.argv[2:] == ["vsftpd"]:
    serve_by_vsftpd()

if tls:
    make_certificate()
    Control.certfile = os.path.join(folder, "certificate.pem")
    Control.keyfile = os.path.join(folder, "key.pem")
    Control.tls_control_required = Control.tls_data_required = True
Control.authorizer = DummyAuthorizer()
Control.authorizer.add_user("the office", "s3cret p@ss", os.path.join(folder, "files"), perm="elradfmw")
logging.basicConfig(level=logging.CRITICAL)

server = ThreadedFTPServer(("127.0.0.1", 0), Control)
print(server.address[1], flush=True)
server.serve_forever()
